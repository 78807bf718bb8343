// With a server that keeps no ledger, every request must bring and cost the same as with one, and nothing may
// change at a restart.

#include "tests/app/plain_server.h"
#include "data/records/attendance.h"
#include "data/records/currency.h"
#include "store/families/char_stats.h"
#include "store/families/goods.h"
#include "tests/app/lost_answers_fixture.h"
#include "tests/social/friend.h"

using namespace DataHandler;

namespace {

class PlainServerTest : public LostAnswersTest {
protected:
    void TearDown() override {
        LostAnswersTest::TearDown();
        UseHttp(MakeHttpClient());
    }

    // Most rewards in the tables are currencies, whose new amounts every answer has. In these tables the same
    // rewards also bring boxes, which the device owns, and crates. Floors of the tower bring weapons.
    void UseRicherTables() {
        ReplaceInTables({{" rewards=\"Currency,", " rewards=\"Box, 1, 2; Supply, 0, 3; Currency,"},
                         {" reward=\"Currency,", " reward=\"Weapon,"}});
    }
    // The fight would bring gold.
    static void StopFight() {
        ASSERT_TRUE(Until([] { return InStages() && !BattleManager::IsChanging(); }, 20));
        Time::SetScale(0);
    }
    // Sends the requests one after the other, and returns the store after each of them.
    std::vector<StoreSnapshot> SendAll(const std::vector<SentRequest>& requests) {
        std::vector<StoreSnapshot> stores;
        for (const SentRequest& sent : requests) {
            SCOPED_TRACE(sent.path);
            if (sent.before) sent.before();
            Send(sent, {});
            Run(2);
            ComeBackToTheStages();
            if (HasFatalFailure()) return stores;
            StoreSnapshot& store = stores.emplace_back(TakeStoreSnapshot());
            store.erase("inventory.4");  // The ledger.
            std::string& record = store["player.2"];
            record.erase(record.find(PlayData->userCode), PlayData->userCode.size());  // It is random.
            NoteMoment(sent.path, Fetch(Api::PlayData));
        }
        CheckMoments();
        return stores;
    }
    void CompareServers(const std::vector<SentRequest>& requests, const std::function<void()>& enter) {
        std::vector<StoreSnapshot> stores[2];
        for (const bool plain : {false, true}) {
            SCOPED_TRACE(plain ? "a plain server" : "a server with a ledger");
            if (plain) UseHttp(std::make_unique<PlainServer>());
            std::filesystem::remove_all(folder);
            ASSERT_NO_FATAL_FAILURE(UseRicherTables());
            Clock::UseVirtual(DateTime(2025, 1, 6, 9, 0, 0));
            ASSERT_NO_FATAL_FAILURE(enter());
            stores[plain] = SendAll(requests);
        }
        ASSERT_EQ(stores[0].size(), stores[1].size());
        for (size_t n = 0; n < stores[0].size(); ++n)
            EXPECT_EQ(Differences(stores[0][n], stores[1][n]), "") << requests[n].path;
    }
};

TEST_F(PlainServerTest, PersonalRequestsBringAndCostTheSame) {
    CompareServers(PersonalRequests, [this] {
        EnterAs({.rich = true, .edit = PrepareForRequests});
        StopFight();
        ReachGoals(client.Server());
    });
}

// Armor is left out: only the server knows what a granted piece is like, and sends it at the next start. So
// are goods whose offers in the shop move at a start, because the player owns them now.
TEST_F(PlainServerTest, GoodsOfEveryKindArriveAndAllRewardsOfAMission) {
    const std::vector<SentRequest> claims = {
        {"mail/readone", "Mail", "list/content/cell0/claim"},
        {"mission", "", "missions/bar"},
        {"attend/get", "Attendance", "Attendance/window/gifts/board/day5"}};
    CompareServers(claims, [this] {
        EnterAs({.stage = 120, .edit = [](Player& player) {
                     dMail letter = LetterWithEverything();
                     std::erase_if(letter.rewards, [](const nReward& reward) {
                         const int type = reward.rewardType;
                         return (type >= GoodsType::Armor && type <= GoodsType::ArmorGlove) ||
                                type == GoodsType::AdsRemove || type == GoodsType::Outfit;
                     });
                     player.mails = {letter};
                     player.guideStep = 14;  // The next one has two rewards.
                     for (cAttend& board : *player.play.playAttend) board.day = 4;  // Day 5 brings boxes.
                 }});
        StopFight();
    });
}

TEST_F(PlainServerTest, BattlesBringAndCostTheSame) {
    CompareServers(BattleRequests, [this] { EnterOnFirstStage(); });
}

TEST_F(PlainServerTest, GuildsBringAndCostTheSame) {
    CompareServers(SocialRequests, [this] {
        EnterOnFirstStage();
        Friend("anna").Ask(Api::CreateGuild,
                           {.joinType = eJoinType::Approval, .icon = 3, .color = 2, .name = "Whales"});
        Friend("ben").Ask(Api::CreateGuild, {.icon = 3, .color = 2, .name = "Badgers"});
    });
}

TEST_F(PlainServerTest, TrainingSucceedsIfTheServerHasNothingToTell) {
    UseHttp(std::make_unique<PlainServer>());
    EnterAs({});
    AddGold(1'000'000);
    OpenScreen("Enhance");
    SetFault({.path = "char/enhance/gold", .body = "{}"});
    Tap("gold/content/cell0/buyButton");
    Run(0.3);
    EXPECT_EQ(GetGoldStatLevel(int(eGoldEnhanceType::Atk)), 2);
    EXPECT_FALSE(Seen("messagePopup"));
}

TEST_F(PlainServerTest, ASummonWhoseAnswerIsLostIsPaidOnce) {
    UseHttp(std::make_unique<PlainServer>());
    EnterAs({.goods = "Currency, WeaponTicket, 50"});
    OpenScreen("Summon");
    LoseAnswerOnce("gacha/weapon/10");
    Tap("paid/draw1");
    Tap("messagePopup/yes");
    ComeBack();
    EXPECT_EQ(Goods->gachaWeapon, 40);
}

TEST_F(PlainServerTest, ANightCountsOnceIfItsReportGetsLostAndThenTheAnswer) {
    UseHttp(std::make_unique<PlainServer>());
    EnterOnFirstStage();
    const auto nightsLeft = [this] { return ServersCopy().playHordeNight->joinCnt; };
    const int before = nightsLeft();
    const auto report =
        std::ranges::find(BattleRequests, std::string_view("hn/result"),
                          [](const SentRequest& sent) { return std::string_view(sent.path); });
    Send(*report, {});
    client.Server().SetFaults({.paths = {{.path = report->path, .status = 302, .times = 1},
                                         {.path = report->path, .drop = true, .times = 1}}});
    Tap("messagePopup/yes");  // The message says that the connection is unstable.
    EXPECT_EQ(nightsLeft(), before - 1);
}

TEST_F(PlainServerTest, SmallLevelsStayTheSameWithAndWithoutSaveFiles) {
    constexpr int chance = int(eGoldEnhanceType::CrtRate), damage = int(eGoldEnhanceType::CrtDam);
    UseHttp(std::make_unique<PlainServer>());
    EnterAs({.edit = [](Player& player) {
        player.play.playCharEnhanceGold = GoldStatLevels::ToStored({{chance, 40}, {damage, 50}});
    }});
    for (const bool hasFiles : {true, true, false}) {
        EXPECT_EQ(GetGoldStatLevel(chance), 40);
        EXPECT_EQ(GetGoldStatLevel(damage), 50);
        SaveService::StartSave();
        Run(1);
        if (!hasFiles) DeletePlayerFiles(1);
        EnterAgain();
    }
    EXPECT_EQ(GetGoldStatLevel(chance), 40);
    EXPECT_EQ(GetGoldStatLevel(damage), 50);
}

}  // namespace
