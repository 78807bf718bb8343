// The guide gives the player one mission after another, here called steps. A bar names the current step, and
// a hand points at the button to press next.

#include <set>

#include "battle/battle_manager.h"
#include "liveops/guide/guide_pointer.h"
#include "liveops/guide/guide_views.h"
#include "server/goods.h"
#include "store/families/conditions.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/quests.h"
#include "store/families/weapons.h"
#include "tests/app/player_fixture.h"
#include "tools/drive/player/guided_player.h"
#include "ui/screens/router.h"

using DataHandler::GetCurrentMission;

namespace {

using enum eCondition;

// Plays missions with a simulated player and checks what the mission bar shows and where the hand
// points. A test prepares the player when he enters, or writes to the records of DataHandler while
// the game runs. Then it lets a little over a second of game time pass, so that the bar can take
// up the change, and looks at the visible objects. SetStep swaps the whole mission table for one
// row, while other tests choose a real mission by its saved number. A tap on the bar either leads
// to the step's button or claims a step that is done.
class GuideTest : public PlayerFixture {
protected:
    static constexpr int StrongWeapon = 28;
    // The ids of some steps, named by what they ask for.
    static constexpr int WinGoldVault = 21, ClearStage128 = 35, StartExpedition = 68, VisitArcade = 108;
    // The long play ends once the current id exceeds this. The test of the texts goes one id
    // further, to 177, to see a sample of the later steps.
    static constexpr int LastVariedStep = 176;  // All later steps only ask for more of the same.
    static constexpr int AllDone = 999;         // An id after the last step.

    // Makes the player so strong that he needn't train between the steps.
    static void GiveStrongGear(Player& player) {
        // Granted before it is equipped, so that the player owns the weapon he holds.
        Grant(player, GoodsType::Weapon, StrongWeapon, 1);
        player.play.playUser->weapon = StrongWeapon;
        for (int look = 2; look <= 12; ++look) {  // Looks give a bonus even if they aren't worn.
            Grant(player, GoodsType::Outfit, look, 1);
            Grant(player, GoodsType::WeaponSkin, look, 1);
        }
        player.play.playMakeup = cMakeup{.lv = 100};  // Gives him the power that dungeons suggest.
    }
    // Returns the button at which the hand points, or null.
    static const Object* HandTarget() { return GuidePointer::Current()->Target(); }
    // Turns false when another kind of battle has replaced the stages, which tells a test that a
    // dungeon was entered.
    static bool OnTheStages() { return BattleManager::Type() == eBattleType::Stage; }

    // Replaces all steps by one.
    static void SetStep(eCondition kind, int goal, eMoveType jump) {
        // Must equal the id of the only row below, or the current step would not be found in the
        // new table. The progress is cleared too, so that nothing from the previous step counts
        // for this one.
        DataHandler::PlayerTotalRecord->missionLv = 1;
        DataHandler::PlayerTotalRecord->missionProgress = 0;
        DataHandler::LoadQuestMissionTable(
            {{.id = 1, .condType = kind, .condValue = goal, .moveType = jump}});
        // Closes what the previous step opened, so that a tap on the bar starts from the main
        // screen again.
        Views::CloseAll();
        Run(1.1);
    }
};

// Plays the real table from the start. The text collected in out is printed on failure, to show
// how far the player came.
TEST_F(GuideTest, BarAndHandLeadANewPlayerThroughAllSteps) {
    options.headStart = {.goods = "Currency, GearStone, 100000", .edit = GiveStrongGear};
    EnterNew();
    // Counted after entering, so that only errors logged during the guided play fail the test.
    const int errors = Log::ErrorCount();
    constexpr int maxMinutes = 240;
    GuidedPlayer player(out);
    // Plays one minute at a time and looks at the id after each. The loop ends soon after step 176
    // is claimed, and a step that can't be finished ends it after 240 minutes with a failed check
    // instead of an endless run.
    for (int minute = 0; minute < maxMinutes && GetCurrentMission()->id <= LastVariedStep; ++minute)
        player.Play(1, true);
    EXPECT_GT(GetCurrentMission()->id, LastVariedStep) << out.str();
    EXPECT_EQ(Log::ErrorCount(), errors);
}

// Walks through the table without playing. The loop stops at the first id without a row, so ids
// must follow each other without gaps, or the steps after a gap would go unchecked.
TEST_F(GuideTest, EachStepLeadsToAScreenThatIsUnlockedByThen) {
    EnterAs({});
    // A reference, so that the assignment in the loop changes the player's real progress, on which
    // the locks depend.
    int& cleared = DataHandler::PlayData->clearStage;
    for (int id = 1; const dMission* step = DataHandler::GetQuestMission(id); ++id) {
        const GameScreen* screen = Screens::FindByJump(step->moveType);
        EXPECT_TRUE(Router::IsValidJump(step->moveType)) << "step " << id;
        // An empty reason means that the screen is unlocked. A jump without a screen has nothing
        // that could be locked, so it passes.
        EXPECT_EQ(screen ? screen->LockReason({.jump = step->moveType}) : "", "") << "step " << id;
        // Raised only after the checks, because a step's screen must be open with what earlier
        // steps asked for. Step 35, for example, has the goal 128: it is still checked with the
        // previous goal, and step 36 is the first to be checked with 128.
        if (step->condType == StageClear) cleared = step->condValue;
    }
}

TEST_F(GuideTest, TheHandPointsAtTheButtonOfTheStepWhileItsScreenIsOpen) {
    EnterAs({.rich = true});
    using enum eMoveType;
    // Most goals are out of reach, so that the step isn't done at once and the bar leads to the
    // button instead of claiming. For draws the goal selects the button: 1 leads to draw0, 2 to
    // draw1, and 35 or 300 to draw2. Within this function the names of eMoveType hide those of
    // eCondition, so the condition GachaPet needs its prefix.
    constexpr struct {
        eCondition kind;
        int goal;
        eMoveType jump;
        const char* button;
    } steps[] = {
        {EnhanceGoldAtk, 999'999, EnhanceGold, "gold/content/cell0/buyButton"},
        {EnhanceGoldHp, 999'999, EnhanceGold, "gold/content/cell1/buyButton"},
        {EnhancePointAtk, 9999, EnhancePoint, "points/lines/content/cell0/buyButton"},
        {EnhancePointHp, 9999, EnhancePoint, "points/lines/content/cell1/buyButton"},
        {ChangeAbility, 9999, Awaken, "reroll/pane/buttons/rerollButton"},
        {SkillLvActive, 9999, SkillActive, "detail/buttons/enhance"},
        {SkillLvPassive, 9999, SkillPassive, "detail/buttons/enhance"},
        {EnhanceWeapon, 9999, BagWeapon, "detail/buttons/enhance"},
        {DecompArmorCount, 9999, Armor, "wardrobe/foot/dismantleAll"},
        {DgClearGold, 9999, DgGold, "dungeon/detail/buttons/enter"},
        {DgTryRelic, 9999, DgRelic, "dungeon/detail/buttons/enter"},
        {GachaWeaponNew, 1, eMoveType::GachaWeapon, "draws/paid/draw0"},
        {GachaSkillNew, 2, eMoveType::GachaSkill, "draws/paid/draw1"},
        {eCondition::GachaPet, 35, eMoveType::GachaPet, "draws/paid/draw2"},
        {GachaTreasureNew, 300, eMoveType::GachaTreasure, "draws/paid/draw2"},
        {GachaPetAd, 9999, eMoveType::GachaPet, "draws/ad"},
        {SupplyUseNew, 9999, Stage, "openSupplyOffer"},
        {AutoBattle, 1, Stage, "skillBar/automatic"},
    };
    // A step's draws choose the button, however many of them were made before.
    DataHandler::AddRecord(eCondition::GachaPet, 30);
    for (const auto& step : steps) {
        SCOPED_TRACE(step.button);
        SetStep(step.kind, step.goal, step.jump);
        Tap("missions/bar");
        // The screen needs time to open, so the check waits up to three seconds. Only the end of
        // the path is compared, because the table leaves out the screen's name and the objects
        // just below it.
        EXPECT_TRUE(Until([&] { return HandTarget() && HandTarget()->Path().ends_with(step.button); }, 3))
            << (HandTarget() ? HandTarget()->Path() : "nothing");
        const Rect hand = World::Find("guide/pointer/hand")->WorldRect(),
                   screen{{}, {}, Screen::Size().x, Screen::Size().y};
        // If two opposite corners of an upright rectangle are on the screen, all of it is.
        EXPECT_TRUE(screen.Contains({hand.x, hand.y}) && screen.Contains({hand.Right(), hand.Top()}));
    }

    // A new step alone doesn't bring up the hand. It takes a tap on the bar, and the hand goes
    // when the player turns to another tab.
    SetStep(EnhanceGoldAtk, 999'999, EnhanceGold);
    EXPECT_FALSE(HandTarget());
    Tap("missions/bar");
    Run(1);
    EXPECT_TRUE(HandTarget());
    Tap("Enhance/rail/tabPoints");
    // Much shorter than the other waits: the hand must go almost at once, or it would point at
    // nothing on the new tab.
    Run(0.1);
    EXPECT_FALSE(HandTarget());
}

// All three steps have the same condition and goal, so only the jump can make the difference.
TEST_F(GuideTest, OnlyStepsThatLeadAwayFromTheFightSayGo) {
    EnterAs({});
    for (const eMoveType nowhere : {eMoveType::Stage, eMoveType::None}) {
        SetStep(StageClear, 101, nowhere);
        EXPECT_TRUE(Seen("missions/bar/step/goal") && !Seen("missions/bar/step/go"));
    }
    SetStep(StageClear, 101, eMoveType::EnhanceGold);
    EXPECT_TRUE(Seen("missions/bar/step/go"));
}

TEST_F(GuideTest, TheHandPointsAtTheTrialThatCanBeFoughtNext) {
    EnterAs({.stage = 210, .edit = [](Player& player) { player.play.playDgAwaken->lv = 9; }});
    SetStep(PlayerAwaken, 999, eMoveType::Awaken);
    Tap("missions/bar");
    // Ends the test if there is no target, because the next line uses it without asking.
    ASSERT_TRUE(Until([] { return HandTarget() != nullptr; }, 3));
    // Cells count from 0, so the trial of level 9 is in cell8.
    EXPECT_TRUE(HandTarget()->Path().ends_with("trials/content/cell8/enter")) << HandTarget()->Path();
}

TEST_F(GuideTest, TheHandIsHiddenWhileItsButtonIsScrolledAway) {
    EnterAs({.rich = true});
    SetStep(EnhancePointAtk, 9999, eMoveType::EnhancePoint);
    Tap("missions/bar");
    ASSERT_TRUE(Until([] { return HandTarget() != nullptr; }, 3));
    // No release follows, so finger 1 holds the list through both moves and the checks between
    // them.
    Do("press 1 Enhance/sheet/points/lines");
    Do("move 1 0 80");  // The button is where "Reset" covers it.
    Run(0.6);
    EXPECT_FALSE(HandTarget() || Seen("guide/pointer"));
    Do("move 1 0 -60");
    Run(0.6);
    EXPECT_TRUE(HandTarget() && Seen("guide/pointer"));
}

TEST_F(GuideTest, AStepForTheEquippedWeaponsLevelShowsTheHandOnlyWhileThatIsSelected) {
    constexpr int equipped = 7;
    EnterAs({.stage = 112, .goods = "Weapon, 7, 1"});
    DataHandler::EquipWeapon(equipped);
    SetStep(EquipLvWeapon, 9999, eMoveType::BagWeapon);
    Tap("missions/bar");
    Run(1);
    EXPECT_TRUE(HandTarget());
    // Selects another weapon than the equipped one. Weapon 7 is in cell6, because cells count from
    // 0.
    Tap("Bag/sheet/weapons/shelf/content/cell0");
    Run(1);
    EXPECT_FALSE(HandTarget());
    Tap("Bag/sheet/weapons/shelf/content/cell6");
    Run(1);
    EXPECT_TRUE(HandTarget());
}

TEST_F(GuideTest, ShortcutsOpenTheirTabAndALockedJumpSaysWhy) {
    EnterAs({.stage = 113});
    OpenScreen("Bag");
    // Leaves the bag with its items tab chosen last, so that the shortcut must pick the weapons
    // tab itself.
    Tap("Bag/rail/tabItems");
    Do("back");
    Screens::Open("Defeat");
    Tap("Defeat/window/bg/defeatShortcuts/weapons");
    EXPECT_EQ(Views::TopCode(), GuideView::Weapons);
    Views::CloseAll();

    OpenScreen("Holdings");
    // The pet dungeon is still locked at stage 113, so the jump must give the reason and yet end
    // on a dungeon that can be entered.
    Router::JumpOrExplain(eMoveType::DgPet);
    Run(0.3);
    EXPECT_EQ(Views::TopCode(), GuideView::GoldVault) << "the battle menu opens on a dungeon that is open";
    EXPECT_EQ(Toast(), "Unlocks after stage 1-37.");
}

// The arcade is closed from Sunday afternoon until Monday, but its screen can be opened.
TEST_F(GuideTest, TheArcadesStepCanBeDoneWhileItIsClosed) {
    Clock::Advance(6 * 86400 + 7 * 3600.);  // From Monday at 9:00 to Sunday at 16:00.
    EnterAs(
        {.stage = 214, .edit = [](Player& player) { player.play.playRecordTotal->missionLv = VisitArcade; }});
    // Fails first if the table changes and this id no longer stands for the arcade.
    ASSERT_EQ(GetCurrentMission()->moveType, eMoveType::Arcade);
    Run(1.1);
    EXPECT_TRUE(Seen("missions/bar/step/go"));
    Tap("missions/bar");
    ASSERT_TRUE(Until([] { return Screens::IsOpen("Arcade"); }, 5));
    // Opening the screen is enough to meet the goal. Nothing is played there before the player
    // goes back.
    Do("back");
    Run(1.1);
    EXPECT_TRUE(Seen("missions/bar/step/done"));
}

TEST_F(GuideTest, EachStepsTextFitsTheBarInEachLanguage) {
    EnterAs({});
    Run(0.5);
    for (const eLanguage language :
         {eLanguage::Korean, eLanguage::Japanese, eLanguage::ChineseTraditional, eLanguage::English}) {
        Language::Apply(language);
        // One of the later steps stands for all of them. After it, the bar says that all is done.
        for (int step = 1; step <= LastVariedStep + 2; step++) {
            // Steps 1 to 177 are shown as they are, and 178 is replaced by 999.
            DataHandler::PlayerTotalRecord->missionLv = step <= LastVariedStep + 1 ? step : AllDone;
            Run(1.05);
            for (const char* part : {"step/goal", "step/done", "step/progress/label", "step/go/label",
                                     "allDone/title", "allDone/description"})
                for (const Object* found : World::FindAll(std::string("missions/bar/") + part)) {
                    auto* label = found->Get<Label>();
                    // The bar shows only some of these parts at a time, and hidden ones needn't
                    // fit.
                    if (!CanBeSeen(found)) continue;
                    EXPECT_FALSE(label->IsOverflowing()) << label->Text();
                    // Not overflowing isn't enough, because a text that is shrunk to fit could
                    // become too small to read.
                    EXPECT_GE(label->FontSize(), ViewCheck::SmallestText) << label->Text();
                }
        }
    }
}

TEST_F(GuideTest, TheBarCanBeFoldedAndIsHiddenInADungeon) {
    EnterAs({.stage = 113, .edit = [](Player& player) {
                 GiveStrongGear(player);
                 player.play.playRecordTotal->missionLv = WinGoldVault;
             }});
    Tap("missions/fold");
    EXPECT_FALSE(Seen("missions/bar/step"));
    EXPECT_TRUE(Seen("missions/bar/reward"));
    // The folded bar must still lead to the step's button.
    Tap("missions/bar");
    ASSERT_TRUE(Until([] { return HandTarget() != nullptr; }, 3));
    Tap(HandTarget()->Path());
    Run(0.5);
    Tap("BattlePresets/sheet/buttons/confirmButton");
    ASSERT_TRUE(Until([] { return !OnTheStages(); }, 10));
    Run(2);
    EXPECT_FALSE(Seen("missions") || HandTarget());
}

TEST_F(GuideTest, AfterTheLastStepTheBarSaysThatAllIsDone) {
    EnterAs({.edit = [](Player& player) { player.play.playRecordTotal->missionLv = AllDone; }});
    Run(1.1);
    EXPECT_TRUE(Seen("missions/bar/allDone"));
    EXPECT_FALSE(Seen("missions/bar/step") || Seen("missions/bar/reward") || HandTarget());
    Tap("missions/bar");
    // With no step left, a tap on the bar opens nothing: 0 means that no view covers the main
    // screen.
    EXPECT_EQ(Views::TopCode(), 0);
    Tap("missions/fold");
    EXPECT_TRUE(Seen("missions/bar/allDoneFolded") && !Seen("missions/bar/allDone"));
}

TEST_F(GuideTest, AStepThatWasSavedAsDoneIsCheckedAgainIfTheServerChecksItToo) {
    EnterAs({.stage = 110, .edit = [](Player& player) {
                 player.play.playRecordTotal->missionLv = ClearStage128;
                 // The same number as in the mission's field `step`, which means that its goal was met.
                 player.play.playRecordTotal->missionProgress = 24;
             }});
    ASSERT_EQ(GetCurrentMission()->condValue, 128);
    Run(1.1);
    // The saved progress says done, but stage 110 is below the goal of 128, so the bar must not
    // offer the reward.
    EXPECT_FALSE(Seen("missions/bar/step/done"));
    DataHandler::PlayData->clearStage = 128;
    Run(1.1);
    EXPECT_TRUE(Seen("missions/bar/step/done"));
}

// Only the client can check some steps, and these stay done: an expedition, for example, may have returned
// before its step is claimed.
TEST_F(GuideTest, AStepThatWasDoneCanBeClaimedAlthoughItsConditionNoLongerHolds) {
    EnterAs({.edit = [](Player& player) { player.play.playRecordTotal->missionLv = StartExpedition; }});
    DataHandler::pets.expeditions[0].isSearching = true;
    // This count must be gone once the step is claimed, as the last check shows.
    DataHandler::AddRecord(OpenWeapon, 1);
    // The bar must notice the running expedition before the next line ends it.
    Run(1.1);
    DataHandler::pets.expeditions[0].isSearching = false;
    Run(1.1);
    EXPECT_TRUE(Seen("missions/bar/step/done"));
    // Being done must outlast this too, or the tap below would claim nothing.
    ComeBack();
    Run(1.1);
    Tap("missions/bar");
    // Goes to the script directly and ignores the result, because this tap may find nothing to
    // press.
    script.Do("tap missions/bar");  // A second tap hits the cover, the popup or the next step.
    ASSERT_TRUE(Until([] { return GetCurrentMission()->id > StartExpedition; }, 10));
    Run(2);
    EXPECT_EQ(Says("goodsPopup/goods/content/tile0/countText"), "10") << "the reward comes once";
    // Exactly one step further, 69. If the second tap claimed as well, the id would be higher.
    EXPECT_EQ(GetCurrentMission()->id, StartExpedition + 1);
    EXPECT_FALSE(DataHandler::PlayerTotalRecord->missionRecord.OpenWeapon) << "each step counts anew";
}

// In five minutes the game only saves, and asks for maintenance and chat messages.
TEST_F(GuideTest, BarHandAndRedDotsSendNoRequests) {
    EnterAs({.rich = true});
    // Lets the requests of the start pass before any are collected.
    Run(5);
    // Static because the sink below captures nothing. It therefore outlives the test, and is
    // emptied in case the test is repeated in the same process.
    static std::set<std::string> requests;
    requests.clear();
    Log::SetMinLevel(LogLevel::Debug);
    Log::SetSink([](LogLevel, std::string_view line) {
        // Keeps what follows the five characters of "/api/", so a line that ends in
        // "/api/user/save" gives "user/save".
        if (const size_t path = line.find("/api/"); path != line.npos)
            requests.emplace(line.substr(path + 5));
    });
    Run(310);
    Log::SetMinLevel(LogLevel::Error);
    Log::SetSink(nullptr);
    // Shows that a red dot and the bar were really there. Without them, the absence of requests
    // would prove nothing.
    EXPECT_TRUE(Seen("openEvents/badge") && Seen("missions/bar"));
    std::erase_if(requests, [](const std::string& path) { return path.starts_with("chat"); });
    EXPECT_EQ(requests, (std::set<std::string>{"game/info", "user/save"}));
}

}  // namespace
