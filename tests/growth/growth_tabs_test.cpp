/*
 * Plays the Growth screen with its tabs for awakening, masks and robots, through the buttons that
 * a player would press. A test enters with a prepared player, opens a tab and compares the texts
 * on the screen with the stores behind it, such as Goods, `awakening` and `masks`. ComeBack lets
 * it check that the server holds the same result, and ComeBackWith changes the server's player
 * first, to jump to a later state. Refused and lost answers are ordered just before the press that
 * they should hit. Many checks follow from the ones before, because money, rolls and the last open
 * tab carry over within a test.
 */
#include "core/format_string.h"
#include "data/rules/mask_rules.h"
#include "server/player.h"
#include "store/derived/stat_totals.h"
#include "store/families/awakening.h"
#include "store/families/char_stats.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/goods.h"
#include "store/families/masks.h"
#include "store/families/player.h"
#include "store/families/robots.h"
#include "store/families/stages.h"
#include "store/families/weapons.h"
#include "tests/modes/modes_fixture.h"
#include "ui/plan/tabs.h"
#include "ui/screens/router.h"

using namespace DataHandler;

namespace {

// Lies past stage 208, at which the first test finds the masks open.
constexpr int StageWithAllTabs = 210;
constexpr int AttackStat = 1, HealthStat = 2;
constexpr int AwakeningView = 12100, RobotsView = 12300;

class GrowthTabsTest : public ModesFixture {
protected:
    // `edit` changes the player before the game is entered, so the first drawing of the tab shows
    // the prepared state.
    void OpenGrowth(const std::string& tab, std::string goods, std::function<void(Player&)> edit = {}) {
        EnterAs({.stage = StageWithAllTabs, .goods = std::move(goods), .edit = std::move(edit)});
        OpenScreen("Growth");
        Press(tab);
    }
    static int Code() { return Screens::Find("Growth")->TopViewCode(); }  // 0 if the screen is closed.
    // The attack bonus from one source alone, with 10'000 for 1 %. A mask of level 10 gives
    // 400'000, which is 40 %.
    static int64_t AttackOf(StatSource source) {
        return StatTotals::Instance.Value(source, eEffectType::AtkBuff);
    }
    static int Ability(int rarity, eEffectType type) { return GetExtraAbilityByType(rarity, type)->id; }

    static void Train(Player& player) {  // Makes the hero strong enough for the first trials.
        for (const int stat : {AttackStat, HealthStat})
            FindRow(player.play.playCharEnhanceGold, stat)->lv = 400;
    }
    // The player has won this many trials. Each of the first six opens a slot.
    static std::function<void(Player&)> Awakened(int level) {
        // The trial row holds the next trial, not the last one won. Awakened(3) sets it to 4, so
        // cells 0 to 2 are done and cell 3 can be entered. `awaken` stops at 6 since there are no
        // more slots to open.
        return [level](Player& player) {
            player.play.playAwaken->awaken = std::min(level, 6);
            player.play.playDgAwaken->lv = level + 1;
        };
    }
    // The chance of a try is the sum of the mask's `rates`, and 1 % more for each failed try.
    static std::function<void(Player&)> Masked(cMakeup mask) {
        // Replaces the whole row, so what a test doesn't name falls back to its default. Rates
        // count 10'000 as 1 %: four rates of 100 add up to 0.04 %.
        return [mask](Player& player) { player.play.playMakeup = mask; };
    }
    // A robot is {type, version, percent of the version, owned}. The mine was emptied `minutes` ago.
    static std::function<void(Player&)> WithRobots(std::vector<cPlayRobot> owned, int mineLevel = 1,
                                                   double minutes = 0) {
        // Captures by value, because the edit runs after this function has returned.
        return [=](Player& player) {
            player.play.playRobot = owned;
            player.play.playMine->back() = {
                .lv = mineLevel, .type = 1, .getAt = Clock::SteadyNow().AddMinutes(-minutes)};
        };
    }
    // The edit goes to the server's player, and the client sees it only after ComeBack. The screen
    // opens with the tab that it chooses itself, so a test that needs another one presses it
    // afterwards.
    void ComeBackWith(const std::function<void(Player&)>& edit) {
        client.Server().EditPlayers(edit);
        ComeBack();
        OpenScreen("Growth");
    }
};

TEST_F(GrowthTabsTest, TheScreenAndItsTabsUnlockAtTheirStagesAlsoForJumps) {
    EnterAs({.stage = 132, .goods = "Currency, Might, 500; Currency, Dice, 100", .edit = Train});
    EXPECT_TRUE(Seen("openGrowth/lock"));
    Press("openGrowth");
    EXPECT_NE(Toast().find("1-33"), std::string::npos);
    EXPECT_EQ(Code(), 0);

    PlayData->clearStage = 144;
    // A jump obeys the same lock as the tab: at stage 144 it only names the stage that is needed
    // and doesn't even open the screen.
    Router::Jump(eMoveType::Makeup);
    Run(1.1);
    EXPECT_NE(Toast().find("2-8"), std::string::npos);
    EXPECT_EQ(Code(), 0);
    EXPECT_FALSE(Seen("openGrowth/lock"));
    EXPECT_FALSE(Seen("openGrowth/badge")) << "no badge calls for trials or rolls";
    OpenScreen("Growth");
    EXPECT_FALSE(Seen("Growth/rail/tabMasks/badge")) << "the tab is locked";
    Press("tabMasks");
    // The press on the locked tab has left the view as it was.
    EXPECT_EQ(Code(), AwakeningView);
    ExpectViewFits("growth_new");
    Press("pane/buttons/rerollButton");
    EXPECT_EQ(Toast(), "Unlocks at awakening 1");
    Back();

    // The mine has no view of its own without a robot, so the jump ends at the robots and explains
    // why.
    Router::Jump(eMoveType::Mine);
    Run(0.4);
    EXPECT_EQ(Code(), RobotsView);
    EXPECT_EQ(Toast(), "Build your first robot to unlock the mine.");
    EXPECT_TRUE(Seen("lab/content/cell0/enter") && Seen("lab/content/cell1/lock"));
    EXPECT_FALSE(Seen("robots/detail/buttons/enhance"));
    ExpectViewFits("growth_no_robot");
    Back();
    PlayData->clearStage = 208;
    Run(1.1);
    EXPECT_TRUE(Seen("openGrowth/badge")) << "the mask can be painted";
    OpenScreen("Growth");
    EXPECT_TRUE(Seen("Growth/rail/tabMasks/badge"));
    EXPECT_EQ(Code(), RobotsView) << "the screen opens with the tab that was open last";
}

TEST_F(GrowthTabsTest, KeptAbilitiesRaiseThePriceOfTheirSetOnly) {
    // A roll costs 10 dice, and 10 more for each kept ability.
    OpenGrowth("tabAwakening", "Currency, Dice, 45", Awakened(3));
    EXPECT_EQ(Says("awakening/total/progressText"), "3 / 50");
    EXPECT_TRUE(Seen("trials/content/cell2/done") && Seen("trials/content/cell3/enter"));
    EXPECT_EQ(Says("pane/abilities/content/cell3/closedText"), "Unlocks at awakening 4");
    const int rare = Ability(6, eEffectType::AtkBuff), common = Ability(1, eEffectType::HpBuff);
    ComeBackWith(
        [&](Player& player) { player.play.playAwaken->extras[0] = {common, rare, common, -1, -1, -1}; });
    // Taken while set 0 is in use. Its only attack ability is the rare one, so the total must drop
    // by just that value once the empty set 1 is chosen.
    const int64_t attack = StatTotals::Instance.Total(eEffectType::AtkBuff);

    Press("pane/buttons/rerollButton");
    ASSERT_TRUE(Seen("questionPopup/yes")) << "a rare ability would be lost";
    Back();
    Press("pane/abilities/content/cell1");
    EXPECT_EQ(Says("pane/buttons/rerollButton/price/label"), "20");
    ExpectViewFits("growth_awakening");

    PlayData->selectedPreset = 0;  // The loadout that was equipped last.
    Press("Growth/stage/sets/nextButton");
    EXPECT_EQ(attack - StatTotals::Instance.Total(eEffectType::AtkBuff), GetExtraAbility(rare)->abilityValue);
    EXPECT_EQ(PlayData->selectedPreset, -1) << "no loadout is selected after the choice of a single set";
    // The server has made the roll although its answer is lost. The dice go from 45 to 35, so
    // trying again must not cost a second time. The price is 10, as nothing is kept in this set.
    LoseAnswerOnce("awaken/change");
    Press("pane/buttons/rerollButton");
    // Three of the six slots are open, so three stay at -1 after the roll.
    ASSERT_TRUE(Until([] { return std::ranges::count(awakening.state->extras[1], -1) == 3; }));
    EXPECT_EQ(Goods->changeStone, 35);

    Press("Growth/stage/sets/previousButton");
    Press("pane/buttons/rerollButton");
    EXPECT_EQ(awakening.state->extras[0][1], rare);
    // Back in set 0 the kept ability makes a roll cost 20, which has left 35 - 20 = 15 dice.
    // Neither button can pay for the next one.
    for (const char* button : {"auto", "rerollButton"}) {
        Press(std::string("pane/buttons/") + button);
        EXPECT_EQ(Toast(), "Not enough: Dice") << button;
    }
    const auto rolled = awakening.state->extras;
    ComeBackWith([](Player&) {});
    EXPECT_EQ(awakening.state->extras, rolled);
    EXPECT_EQ(Goods->changeStone, 15);
    EXPECT_EQ(Says("pane/buttons/rerollButton/price/label"), "20") << "the ability is still kept";
}

TEST_F(GrowthTabsTest, ASlotThatIsStillClosedAfterItsTrialWasWonOpensUnlessTheServerRefuses) {
    // The player has won three trials, but none of his slots is open yet.
    OpenGrowth("tabAwakening", "", [](Player& player) { player.play.playDgAwaken->lv = 4; });
    // Opening the screen has caught up on the slots by itself, as no button for that was pressed.
    EXPECT_EQ(awakening.state->awaken, 3);
    EXPECT_EQ(Says("pane/abilities/content/cell3/closedText"), "Unlocks at awakening 4");
    client.Server().EditPlayers([](Player& player) { player.play.playAwaken->awaken = 1; });
    ComeBack();
    // Must be ordered before the screen opens, because opening it sends the request. After the
    // refusal the state stays at the server's 1 instead of going on to 3.
    RefuseOnce("awaken");
    OpenScreen("Growth");
    Run(0.6);
    EXPECT_TRUE(Seen("messagePopup"));
    EXPECT_EQ(awakening.state->awaken, 1);
}

TEST_F(GrowthTabsTest, AnAutomaticRerollKeepsItsSetAndEndsWithTheViewOrAWishedAbility) {
    OpenGrowth("tabAwakening", "Currency, Dice, 9000", Awakened(1));
    Press("oddsButton");
    EXPECT_TRUE(Screens::IsOpen("Growth") && Views::TopCode() != AwakeningView);
    Back();
    Press("pane/buttons/auto");
    ExpectViewFits("growth_wishes");
    Press("Growth/head/closeButton");
    EXPECT_EQ(Code(), AwakeningView) << "the wishes close first";

    Press("pane/buttons/auto");
    Press("reroll/wishes/rarity/tabRarest");  // Only rarity 7 ends the reroll.
    Press("pane/buttons/startButton");
    // While the reroll runs, neither another set nor a trial can be chosen. Otherwise the next
    // roll would hit a set that the player didn't mean.
    Press("Growth/stage/sets/nextButton");
    Press("trials/content/cell1/enter");
    ASSERT_TRUE(Seen("pane/buttons/stop"));
    EXPECT_EQ(awakening.state->usePreset, 0);
    Press("tabMasks");
    // Read right after the change of tab. Equal dice two seconds later show that leaving the view
    // ended the reroll and didn't just hide it.
    const int remaining = Goods->changeStone;
    Run(2);
    EXPECT_LT(remaining, 9000 - 2 * 10) << "more than two rolls were made";
    EXPECT_EQ(Goods->changeStone, remaining);
    Press("tabAwakening");
    Press("pane/buttons/auto");
    EXPECT_EQ(World::Find("reroll/wishes/rarity")->Get<Tabs>()->Selected(), 1) << "the last choice is kept";

    // Coming back also resets the choice of rarity, which the lines above had left at the rarest.
    // With six slots open, a roll leaves no -1 behind, so each id below has a row to look up.
    ComeBackWith(Awakened(6));
    Press("pane/buttons/auto");  // Unless the player changes it, rarity 6 ends the reroll, too.
    Press("pane/buttons/startButton");
    ASSERT_TRUE(Until([] { return !Seen("pane/buttons/stop"); }));
    EXPECT_TRUE(Heard("RareFind")) << "the sound calls a player who looks elsewhere";
    EXPECT_TRUE(std::ranges::any_of(awakening.state->extras[0],
                                    [](int id) { return GetExtraAbility(id)->rarity >= 6; }));
}

TEST_F(GrowthTabsTest, AMaskIsPaintedWipedAndPutOn) {
    // At level 10, painting and wiping cost 40 each, and putting on the mask costs 200. Four painted parts
    // add more than 60 % to the chance. Each level of the mask adds 4 % to the hero's attack.
    OpenGrowth("tabMasks", "Currency, Might, 640", Masked({.lv = 10, .failCnt = 40}));
    EXPECT_EQ(Says("odds/chance"), "40.00%");
    EXPECT_EQ(Says("parts/part0/label"), "-%");
    Press("wipe");
    EXPECT_EQ(Toast(), "Nothing is painted yet.");
    // A refused painting costs nothing, while the one with the lost answer is paid once: 640 - 40
    // = 600.
    RefuseOnce("makeup/prob");
    Press("paintButton");
    Back();
    LoseAnswerOnce("makeup/prob");
    Press("paintButton");
    ASSERT_TRUE(Until([] { return MaskRules::PaintedPartCount(*masks.state) > 0; }));
    EXPECT_EQ(std::pair(MaskRules::PaintedPartCount(*masks.state), Goods->condMight), std::pair(1, 600));
    Press("wipe");
    for (int part = 0; part < 3; ++part) Press("paintButton");
    ExpectViewFits("growth_mask");
    Press("paintButton");
    // The sum is more than 100 % here, 40 % from failed tries and over 60 % from the parts, and is
    // shown as 100 %.
    EXPECT_EQ(Says("odds/chance"), "100.00%");
    Press("wipe");
    EXPECT_EQ(Says("odds/chance"), "40.00%") << "the player may wipe even a certain success";
    for (int part = 0; part < 4; ++part) Press("paintButton");
    EXPECT_TRUE(Seen("tabMasks/badge"));
    EXPECT_EQ(AttackOf(StatSource::Makeup), 400'000);

    // Nine paintings and two wipes at 40 have cost 440 of the 640, which leaves just the 200 for
    // putting on the mask. The refused painting and the wipe of an unpainted mask were free.
    Press("putOn");
    EXPECT_EQ(Says("masks/detail/nameText"), "Cat Mask");
    EXPECT_EQ(AttackOf(StatSource::Makeup), 440'000);
    EXPECT_FALSE(Seen("tabMasks/badge") || Seen("putOn"));
    ComeBack();
    EXPECT_EQ(std::pair(masks.state->lv, Goods->condMight), std::pair(11, 0));
}

TEST_F(GrowthTabsTest, AMaskThatSucceedsAnywayUsesUpNoWrench) {
    // The rates add up to 60 % and the 40 failed tries give the rest, so the chance is exactly 100
    // % without a wrench.
    OpenGrowth("tabMasks", "Currency, Might, 2000; Currency, Wrench, 2",
               Masked({.failCnt = 40, .rates = {200'000, 200'000, 100'000, 100'000}}));
    EXPECT_EQ(Says("odds/chance"), "100.00%");
    Press("odds/wrench");
    EXPECT_TRUE(Seen("odds/wrench/on"));
    ExpectViewFits("growth_sure_mask");
    Press("putOn");
    EXPECT_EQ(std::pair(masks.state->lv, Goods->aWrench), std::pair(1, 2));
    EXPECT_TRUE(Seen("odds/wrench/on")) << "the choice stays for the next mask";
}

TEST_F(GrowthTabsTest, AFailedTryRaisesTheChanceAndTheLastWrenchUnticksItsBox) {
    OpenGrowth("tabMasks", "Currency, Might, 2000; Currency, Wrench, 1",
               Masked({.rates = {100, 100, 100, 100}}));
    // Tap and a short run, not Press, because the checks below look at the pause in the middle of
    // the try.
    Tap("putOn");
    Run(0.42);
    EXPECT_TRUE(InputCover::IsOn());
    // The short pause after a try must not look like waiting for the server.
    EXPECT_FALSE(Seen("wait/indicator"));
    Run(0.2);
    // The parts give 4 x 0.01 % and the failed try 1 %. A wrench adds 10 % on top, hence 11.04 %
    // below.
    EXPECT_EQ(Says("odds/chance"), "1.04%");
    Press("odds/wrench");
    EXPECT_EQ(Says("odds/chance"), "11.04%");
    ExpectViewFits("growth_first_mask");
    Press("putOn");
    EXPECT_EQ(std::tuple(masks.state->lv, Goods->aWrench, Goods->condMight),
              std::tuple(0, 0, 2000 - 2 * 100));
    // No wrench is left, so the box can't be ticked and the chance stays at 0.04 % plus 1 % for
    // each of the two failed tries.
    Press("odds/wrench");
    EXPECT_EQ(Says("odds/chance"), "2.04%");
    EXPECT_EQ(AttackOf(StatSource::Makeup), 0);

    // Every level up to 100, the last one, has to raise the first effect, or a player would pay
    // for nothing.
    for (int level = 0; level < 100; ++level)
        EXPECT_LT(MaskRules::EffectsAt(masks.effects, level)[0].value,
                  MaskRules::EffectsAt(masks.effects, level + 1)[0].value)
            << "no gain after level " << level;

    ComeBackWith(Masked({.lv = 100}));
    Press("tabMasks");
    EXPECT_FALSE(Seen("paintButton") || Seen("wipe") || Seen("putOn") || Seen("tabMasks/badge"));
    ExpectViewFits("growth_best_mask");
}

TEST(MaskRules, TheRangeOfRatesIsDividedIntoSevenRarities) {
    // The expected values fit steps of 10, which is 75 / 7 rounded down. Each step includes its
    // upper end: 110 is still rarity 1 and 160 still 6. The last rarity takes the rest, from 161
    // to 175.
    const MaskRules::Terms terms{.minRate = 100, .maxRate = 175};
    for (const auto& [rate, rarity] : {std::pair{100, 1}, {110, 1}, {111, 2}, {160, 6}, {161, 7}, {175, 7}})
        EXPECT_EQ(MaskRules::RarityOfPart(terms, rate), rarity) << rate;
}

TEST_F(GrowthTabsTest, BoltsFillARobotUntilItsNextTrialOpens) {
    OpenGrowth("tabRobots", "Currency, Bolt, 400", WithRobots({{1, 3, 60, true}}, 3));
    // A full version gives 6 % of attack, so 60 % of one gives 3.6 %.
    EXPECT_EQ(AttackOf(StatSource::Robot), 60'000 + 60'000 + 36'000);  // The third version is at 60 %.
    EXPECT_TRUE(Seen("tabRobots/badge") && Seen("lab/content/cell2/done") && Seen("lab/content/cell3/lock"));
    EXPECT_EQ(Says("lab/content/cell4/note"), "Tinbot Ver.4 needed");
    ExpectViewFits("growth_robot");
    RefuseOnce("robot/enhance");
    Press("robots/detail/buttons/enhance");
    Back();
    EXPECT_EQ(Says("robots/detail/progress/label"), "60%");
    // Each press adds 20 % for 160 bolts. Two of them fill the version, which opens the fourth
    // trial and takes the button away until that trial is won.
    Press("robots/detail/buttons/enhance");
    Press("robots/detail/buttons/enhance");
    EXPECT_EQ(AttackOf(StatSource::Robot), 180'000);
    EXPECT_TRUE(Seen("lab/content/cell3/enter"));
    EXPECT_FALSE(Seen("robots/detail/buttons/enhance") || Seen("tabRobots/badge"));
    ExpectViewFits("growth_robot_ready");
    AddGold(BigInt::PowerOfTen(9));
    // The power next to the trial must follow a stat that is bought while the screen stays open.
    BuyStatLevels(PaidWith::Gold, AttackStat, 500);
    Run(0.1);
    EXPECT_EQ(Says("lines/content/PowerLine/plate/own"),
              FormatString::TextBigNumber(StatTotals::Instance.BattlePower()));

    Press("kinds/nextButton");
    EXPECT_EQ(Says("lab/content/cell0/note"), "Tinbot Ver.15 needed");
    EXPECT_EQ(Says("robots/detail/levelText"), "Ver.0");
    ExpectViewFits("growth_robot_locked");
    ComeBack();
    EXPECT_EQ(std::pair(GetRobotState(1)->exp, Goods->bolt), std::pair(100, 400 - 2 * 160));

    // Enhancing from 80 % completes the last version of Tinbot, and the view then goes on to the
    // next robot without a press on its arrow.
    ComeBackWith([](Player& player) {
        WithRobots({{1, 15, 80, true}})(player);
        player.play.playCurrency->bolt = 1'000'000;
    });
    Press("tabRobots");
    Press("robots/detail/buttons/enhance");
    EXPECT_EQ(Says("robots/detail/nameText"), "Gearbot")
        << "the enhancement has opened the first trial of this robot";
    EXPECT_EQ(Says("views/tabLab/label"), "Gearbot Lab");
    EXPECT_TRUE(Seen("lab/content/cell0/enter"));
    ComeBackWith(WithRobots({{1, 15, 100, true}, {2, 15, 100, true}}, 30));
    Press("tabRobots");
    EXPECT_TRUE(Seen("lab/content/cell14/done"));
    // Each of the 15 versions gives 60'000, so a complete robot gives 900'000.
    EXPECT_EQ(AttackOf(StatSource::Robot), 2 * 900'000) << "each robot gives its own bonus";
    Press("tabMine");
    EXPECT_EQ(Says("mine/buttons/upgradeButton/label"), "Max");
    ExpectViewFits("growth_robots_complete");
}

TEST_F(GrowthTabsTest, TheMineFillsByTheClockAndIsEmptiedBeforeItGrows) {
    // A mine of level 2 digs up 2 bolts a minute, for at most a day.
    OpenGrowth("tabRobots", "", WithRobots({{1, 3, 0, true}}, 2, 24 * 60 - 0.4));
    // Only whole minutes count: 1439.6 minutes make 1439 x 2 = 2878 bolts. The missing 0.4 minutes
    // pass within the 30 s below and fill the mine to 1440 x 2 = 2880, which is when the badge
    // appears.
    EXPECT_EQ(Says("workshop/plate/valueText"), "2,878");
    EXPECT_FALSE(Seen("tabMine/badge"));
    ASSERT_TRUE(Until([] { return Seen("tabMine/badge"); }, 30));
    EXPECT_EQ(Says("workshop/plate/valueText"), "2,880");
    Press("tabMine");
    // Each look at the mine is recorded for a mission, also when its tab was still selected.
    for (const bool again : {false, true}) {
        // The exchange clears the record, so the second round can only pass if returning to the
        // tab has set it anew.
        EXPECT_TRUE(std::exchange(PlayerTotalRecord->missionRecord.OpenMine, false)) << again;
        Press("tabMasks");
        Press("tabRobots");
    }
    ExpectViewFits("growth_mine");

    const BigInt gold = Goods->gold;
    // The upgrade first empties the mine at its old level. Even with that answer lost, the 2880
    // bolts must arrive once and the level must still rise to 3.
    LoseAnswerOnce("robot/mine/bolt");
    Press("mine/buttons/upgradeButton");
    ASSERT_TRUE(Until([] { return GetMineState().lv == 3; }));
    EXPECT_EQ(Goods->bolt, 2880);
    EXPECT_GE(Goods->gold, gold) << "the upgrade costs nothing";
    Run(1);
    Back();  // Closes the popup with the bolts.
    EXPECT_FALSE(Seen("tabMine/badge"));
    // The mine has reached level 3 and the robot is at version 3, so the mine can't grow before
    // the robot does.
    Press("mine/buttons/upgradeButton");
    EXPECT_EQ(Toast(), "Tinbot Ver.4 needed");
    Press("collect");
    EXPECT_EQ(Toast(), "The mine hasn't dug up any bolts yet.");

    // At level 3 one minute yields 3 bolts, and the count has started again from the emptied mine.
    // The wait is a little longer than that minute.
    ASSERT_TRUE(Until([] { return Says("workshop/plate/valueText") == "3"; }, 62));
    Press("collect");
    ComeBack();
    EXPECT_EQ(std::pair(GetMineState().lv, Goods->bolt), std::pair(3, 2883));
}

// A player who has just unlocked a trial should be able to win its first level.
TEST_F(GrowthTabsTest, AFirstTrialSuggestsLessPowerThanTheStageThatOpensIt) {
    OpenGrowth("tabAwakening", "");
    for (const auto& [trial, tab, list] : {std::tuple{eBattleType::AwakenDungeon, "tabAwakening", "trials"},
                                           {eBattleType::RobotDungeon, "tabRobots", "lab"}}) {
        Press(tab);
        const std::string note = Says(std::string(list) + "/content/cell0/note");
        ASSERT_TRUE(note.ends_with('A')) << note;  // The letter for thousands.
        // Skips the words before the number, and stod stops at the letter behind it: a number of
        // 12.5 followed by A becomes 12'500.
        const double suggested = 1000 * std::stod(note.substr(note.find_first_of("0123456789")));
        const dArea& stage = GetArea(GetDungeonRow(trial)->openStage);
        const int stagePower = CalcBattlePower(stage.atk, stage.hp).ToInt();
        EXPECT_LT(suggested, stagePower) << note;
        // The lower bound keeps the suggestion from being so small that it tells the player
        // nothing.
        EXPECT_GT(suggested, stagePower / 10) << note;
    }
}

TEST_F(GrowthTabsTest, ARobotNeedsTheOneBeforeItAndItsTrialsAreCountedFromOne) {
    OpenGrowth("tabRobots", "Currency, Bolt, 10000", [](Player& player) {
        WithRobots({{1, 15, 80, true}})(player);
        StayInFirstStage(player);
    });
    Press("kinds/nextButton");
    // Tinbot has its last version here but only 80 % of it, so the note asks for the percentage
    // and not for a version.
    EXPECT_EQ(Says("lab/content/cell0/note"), "Tinbot at 100% needed");
    EXPECT_TRUE(IsShown("Complete Tinbot first."));
    Press("kinds/nextButton");  // Back to Tinbot. Its enhancement completes it and shows the next robot.
    Press("robots/detail/buttons/enhance");
    TapInFight("lab/content/cell0/enter");
    TapInFight("BattlePresets/sheet/buttons/confirmButton");
    ASSERT_EQ(BattleManager::Type(), eBattleType::RobotDungeon);
    // Waits for the title first, since the check that 16 isn't shown would also pass before any
    // title appears.
    ASSERT_TRUE(Until([] { return IsShown("Robot Lab "); }));
    EXPECT_FALSE(IsShown("Robot Lab 16")) << "the 15 trials of Tinbot don't count";
}

TEST_F(GrowthTabsTest, WonTrialsOpenASlotAndBuildTheRobotWithItsMine) {
    // Plays one trial from its button to the victory and returns to the given tab. The fight
    // closes the Growth views, so the screen has to be opened again once the hero is back in the
    // stages.
    const auto win = [this](const std::string& button, eBattleType trial, const std::string& tab) {
        TapInFight(button);
        TapInFight("BattlePresets/sheet/buttons/confirmButton");
        ASSERT_EQ(BattleManager::Type(), trial);
        EXPECT_EQ(Views::TopCode(), 0);
        Win();
        ASSERT_TRUE(Until([] { return InStages() && Fighting(); }, 20));
        OpenScreen("Growth");
        Press(tab);
    };
    OpenGrowth("tabAwakening", "", StayInFirstStage);
    TapInFight("trials/content/cell0/enter");
    Run(0.3);
    Back();
    EXPECT_EQ(Views::TopCode(), AwakeningView) << "back from the choice of sets";
    win("trials/content/cell0/enter", eBattleType::AwakenDungeon, "tabAwakening");
    // The text names the bonus of the one trial won, 10 %, and also the 20 % of the next.
    const std::string bonus = Says("awakening/total/bonusText");
    EXPECT_TRUE(bonus.starts_with("Attack bonus +10.00%") && bonus.find("+20.00%") != std::string::npos)
        << bonus;
    EXPECT_TRUE(Seen("trials/content/cell0/done") && Seen("trials/content/cell1/enter"));
    Press("pane/buttons/rerollButton");
    // The won trial has opened the first slot, so the roll has a place to fill.
    EXPECT_NE(awakening.state->extras[0][0], -1);
    EXPECT_EQ(Goods->changeStone, 50 - 10);  // The first trial gave 50 dice, and the roll cost 10.

    Press("tabRobots");
    win("lab/content/cell0/enter", eBattleType::RobotDungeon, "tabMine");
    // One victory brings both the robot at version 1 and its mine at level 1. The robot starts at
    // 0 %, hence no attack until the press below adds the first 20 %.
    EXPECT_EQ(Says("robots/detail/levelText"), "Ver.1");
    EXPECT_EQ(AttackOf(StatSource::Robot), 0) << "a new robot gives no attack before its first enhancement";
    EXPECT_EQ(Says("mine/nameText"), "Lv.1 Bolt Mine");
    Press("robots/detail/buttons/enhance");
    // The trial gave 120 bolts, and the enhancement cost 100.
    EXPECT_EQ(std::pair(GetRobotState(1)->exp, Goods->bolt), std::pair(20, 120 - 100));
}

}  // namespace
