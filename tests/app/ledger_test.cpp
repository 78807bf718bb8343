// The server grants and takes goods that the device owns. Each change counts once, whenever the game is
// killed.

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "data/records/answers/player.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/base/save_store.h"
#include "server/goods.h"
#include "session/net/request.h"
#include "session/save_service.h"
#include "store/families/dungeons.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/app/game_fixture.h"
#include "ui/screens/screens.h"

using namespace DataHandler;
namespace fs = std::filesystem;

namespace {

class BoxOpener : public Component {
public:
    std::optional<bool> opened;

    Routine Open(int box) {
        Request request({.coversInput = false});
        auto unordered = Api::OpenBox;
        unordered.turn = Turn::Any;  // Lets a save overtake the request.
        const auto answer = co_await request.Send(unordered, nIdCnt{box, 1});
        opened = answer.has_value();
    }
};

class LedgerTest : public GameFixture {
protected:
    // Stops game time, so that only boxes bring gold.
    void SetUp() override {
        GameFixture::SetUp();
        EnterNew();
        frozen = Time::Freeze();
        for (const auto& [id, row] : inventory.boxRows)
            if (row.goldClears > 0) box = id;
        AddBox(box, 20);
        Save();
    }
    void TearDown() override {
        frozen.Release();
        GameFixture::TearDown();
    }

    static void Save() {
        SaveService::StartSave();
        ASSERT_TRUE(Until([] { return !SaveService::IsServerBehind(); }, 5));
    }
    const BoxOpener& OpenBox() const {
        auto* opener = World::SceneRoot()->AddChild("opener")->Add<BoxOpener>();
        opener->Open(box);
        return *opener;
    }
    BigInt OnServer(int type, int id) { return HeldAmount(Stored(), type, id); }
    void CopySaves(const char* to) const {
        Saves().Flush();
        fs::remove_all(folder / to);
        fs::copy(folder / "device/saves", folder / to);
    }
    // Ends the game without a save, and starts it again with the save files in the folder "atKill".
    void KillAndStartAgain() {
        client.Server().Stop();
        frozen.Release();
        client.Close();
        fs::remove_all(folder / "device/saves");
        fs::rename(folder / "atKill", folder / "device/saves");
        Open();
        Tap("main/start");
        ASSERT_TRUE(Until(InGame));
        frozen = Time::Freeze();
    }

    Hold frozen;
    int box = 0;  // The id of a box with gold.
};

TEST_F(LedgerTest, ABoxIsOpenedOnceWheneverTheGameIsKilled) {
    const BigInt goldBefore = Goods->gold;
    const BoxOpener& first = OpenBox();
    ASSERT_TRUE(Until([&] { return first.opened == true; }, 5));
    const BigInt goldInBox = Goods->gold - goldBefore;
    ASSERT_GT(goldInBox, 0);
    ASSERT_EQ(GetBoxCount(box), 19);

    const struct {
        const char* moment;
        bool answerIsLost, savesMeanwhile;
        const char* unwritten;  // The file that was not yet written after the request.
    } kills[] = {
        {"the answer is lost", true, false, nullptr},
        {"the answer is lost, and then the game saves", true, true, nullptr},
        {"all is written", false, false, nullptr},
        {"before the gold is written", false, false, "pg1.save"},
        {"before the boxes are written", false, false, "pb1.save"},
    };
    for (const auto& kill : kills) {
        SCOPED_TRACE(kill.moment);
        Save();
        // Times are saved in whole seconds. After this, new save files are newer than the server's copy.
        Run(1.1);
        // The server doesn't know of this gold and these boxes.
        AddGold(777);
        AddBox(box, 2);
        const BigInt gold = Goods->gold + goldInBox;
        const int boxes = GetBoxCount(box) - 1;
        Run(0.1);
        CopySaves("before");
        if (kill.answerIsLost) SetFault({.path = "box/open", .drop = true});
        const BoxOpener& opener = OpenBox();
        Run(0.3);
        ASSERT_EQ(opener.opened.has_value(), !kill.answerIsLost);
        if (kill.savesMeanwhile) {
            Save();
            EXPECT_EQ(OnServer(GoodsType::Currency, Currency::Gold), gold);
            EXPECT_EQ(OnServer(GoodsType::Box, box), boxes);
        }
        CopySaves("atKill");
        if (kill.unwritten)
            fs::copy(folder / "before" / kill.unwritten, folder / "atKill",
                     fs::copy_options::overwrite_existing);
        KillAndStartAgain();
        EXPECT_EQ(Goods->gold, gold);
        EXPECT_EQ(GetBoxCount(box), boxes);
        Save();
        EXPECT_EQ(OnServer(GoodsType::Currency, Currency::Gold), gold);
        EXPECT_EQ(OnServer(GoodsType::Box, box), boxes);
    }
}

TEST_F(LedgerTest, TheGoldOfAWonVaultArrivesOnceWhenTheGameIsKilledBeforeTheAnswer) {
    frozen.Release();
    PlayData->clearStage = dungeons.goldVault.row->openStage;
    Save();
    const auto fighting = [] { return BattleManager::CurrentBattle().flow.IsFighting(); };
    ASSERT_TRUE(Until(fighting));
    ASSERT_TRUE(Screens::Open("DungeonRun", {.number = int(eBattleType::GoldDungeon)}));
    Run(0.3);
    Tap("BattlePresets/sheet/buttons/confirmButton");
    ASSERT_TRUE(Until([&] { return BattleManager::Type() == eBattleType::GoldDungeon && fighting(); }));

    const BigInt before = Goods->gold, prize = dungeons.goldVault.row->diffs[0].rewards[0].rewardCount;
    SetFault({.path = "dg/gold", .drop = true});
    ASSERT_TRUE(Until([&] {
        BattleManager::CurrentBattle().combat.targets.Enemies().ApplyHit({BigInt::PowerOfTen(40)});
        return !fighting();
    }));
    Run(0.5);
    ASSERT_EQ(Goods->gold, before);
    for (int start = 0; start < 2; ++start) {
        CopySaves("atKill");
        KillAndStartAgain();
        EXPECT_EQ(dungeons.goldVault.state->lv, 2);
        EXPECT_EQ(Goods->gold, before + prize);
        Save();
        EXPECT_EQ(OnServer(GoodsType::Currency, Currency::Gold), before + prize);
    }
}

TEST_F(LedgerTest, ExperienceFromTheServerCountsOnceAtTheNextStart) {
    AddPlayerExp(40);  // The server doesn't know of this experience.
    const BigInt earned = PlayData->playerExp;
    const int points = Goods->point;
    Run(0.1);
    CopySaves("atKill");
    client.Server().EditPlayers([](Player& player) {
        Grant(player, GoodsType::Exp, 0, GetExpForNextLevel(1) + GetExpForNextLevel(2));
        Grant(player, GoodsType::Currency, Currency::LevelPoint, 10);
    });
    for (int start = 0; start < 2; ++start) {
        KillAndStartAgain();
        EXPECT_EQ(PlayData->playerLv, 3);
        EXPECT_EQ(PlayData->playerExp, earned);
        EXPECT_EQ(Goods->point, points + 2 + 10);  // One for each new level, and the granted ones.
        CopySaves("atKill");
    }
}

TEST_F(LedgerTest, AnActionWaitsForASaveThatContainsTheNewBox) {
    SaveService::StartSave();
    AddBox(box, 1);  // Found while that save is on its way.
    BigInt boxesOnServer;
    SaveService::RunAfterSave(AfterSave::BagConsume, [&] { boxesOnServer = OnServer(GoodsType::Box, box); });
    Run(1);
    EXPECT_EQ(boxesOnServer, 21);  // Twenty from SetUp, and the new one.
}

}  // namespace
