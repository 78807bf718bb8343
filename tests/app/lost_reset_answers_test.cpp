// What is reset or deleted is gone on the device and on the server, also when the answer gets lost.

#include "store/families/goods.h"
#include "tests/app/lost_answers_fixture.h"

const std::vector<SentRequest> ResetRequests = {
    {"test/resetpropertybyid", "Test", "currencies/content/cell0"},
    {"test/resetproperty", "Test", "resetGoods"},
};

// Requests that end with a message and close the game.
const std::vector<SentRequest> DeleteRequests = {
    {"test/resetmission", "Test", "resetMissions"},
    {"game/removedata", "Settings", "tabAccount; deleteHero; questionPopup/yes; questionPopup/yes"},
    {"game/removeaccount", "Settings", "tabAccount; deleteAccount; questionPopup/yes; questionPopup/yes"},
};

TEST_P(LostAnswers, OfResetsReachTheDevice) {
    options.isRelease = false;
    EnterAs({.rich = true});
    LoseAnswers(ResetRequests);
}

TEST_P(LostAnswers, OfFarewellsLeadOutOfTheGame) {
    options.isRelease = false;
    EnterAs({});
    for (const SentRequest& sent : DeleteRequests) {
        SCOPED_TRACE(sent.path);
        const std::string hero = DataHandler::PlayData->userCode;
        DataHandler::AddGold(BigInt::PowerOfTen(9));
        ASSERT_NO_FATAL_FAILURE(LoseAnswer(sent));
        WakeUp();
        Tap("messagePopup/yes");
        Run(2);
        client.Close();
        const bool ofAccount = sent.path == std::string_view("game/removeaccount");
        ofAccount ? EnterNew() : EnterAgain();
        if (Seen("prologue/sheet")) Tap("controls/skip");
        Run(1.1);
        const bool stays = sent.path == std::string_view("test/resetmission");
        EXPECT_EQ(DataHandler::PlayData->userCode == hero, stays);
        EXPECT_EQ(DataHandler::Goods->gold >= BigInt::PowerOfTen(9), stays);
        Views::CloseAll();
        NoteMoment(sent.path, Fetch(Api::PlayData));
    }
    CheckMoments();
}
