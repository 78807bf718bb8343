// What is reset or deleted is gone on the device and on the server, also when the answer gets lost.

#include "store/families/goods.h"
#include "tests/app/lost_answers_fixture.h"

const std::vector<SentRequest> ResetRequests = {
    {"test/resetpropertybyid", "Test", "currencies/content/cell0"},
    {"test/resetproperty", "Test", "resetGoods"},
};

// Requests after which a message opens. Its button ends the game or returns to the title.
const std::vector<SentRequest> DeleteRequests = {
    {"test/resetmission", "Test", "resetMissions"},
    {"game/removedata", "Settings", "tabAccount; deleteHero; questionPopup/yes; questionPopup/yes"},
    {"game/removeaccount", "Settings", "tabAccount; deleteAccount; questionPopup/yes; questionPopup/yes"},
};

TEST_P(LostAnswersTest, ResetsReachTheDevice) {
    options.isRelease = false;
    EnterAs({.rich = true});
    LoseAnswers(ResetRequests);
}

TEST_P(LostAnswersTest, DeletionsTakeEffectWithTheNextStart) {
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
        const bool accountDeleted = sent.path == std::string_view("game/removeaccount");
        accountDeleted ? EnterNew() : EnterAgain();
        if (Seen("prologue/sheet")) Tap("controls/skip");
        Run(1.1);
        const bool heroStays = sent.path == std::string_view("test/resetmission");
        EXPECT_EQ(DataHandler::PlayData->userCode == hero, heroStays);
        EXPECT_EQ(DataHandler::Goods->gold >= BigInt::PowerOfTen(9), heroStays);
        Views::CloseAll();
        NoteMoment(sent.path, Fetch(Api::PlayData));
    }
    CheckMoments();
}
