// What a player or a developer gives up is gone on the device and on the server, also where the answer gets
// lost.

#include "store/families/goods.h"
#include "tests/app/lost_answers_fixture.h"

const std::vector<Sent> ResetRequests = {
    {"test/resetpropertybyid", "Test", "currencies/content/cell0"},
    {"test/resetproperty", "Test", "resetGoods"},
};

// Each ends with a message that leads out of the game.
const std::vector<Sent> FarewellRequests = {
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
    for (const Sent& sent : FarewellRequests) {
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
