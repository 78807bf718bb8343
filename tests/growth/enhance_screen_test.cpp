/*
 * Buys stats with gold and level points and enhances treasures, all through the buttons of the
 * enhance screen. Most tests enter with OpenEnhance, which stops the fight's time, then set an
 * exact amount of gold, points or spare copies, and tap or hold a button. Afterwards they compare
 * the client's levels and goods with an independent price and with the stored player. Several
 * tests refuse a request, lose its answer or restart the game in the middle of a purchase, to show
 * that nothing is paid twice or given for free.
 */
#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "core/format_string.h"
#include "core/time_utils.h"
#include "data/records/currency.h"
#include "data/rules/gold_stat_levels.h"
#include "engine/input/input.h"
#include "server/goods.h"
#include "store/derived/stat_totals.h"
#include "store/families/char_stats.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/treasures.h"
#include "tests/app/player_fixture.h"
#include "ui/screens/router.h"

using namespace DataHandler;

namespace {

constexpr int Attack = 1, Health = 2, CriticalRate = 5, CriticalDamage = 6;  // Ids of stats.
constexpr int GoldView = 10100, PointsView = 10200;                          // Codes of views.

// Returns the price of levels of attack or health, calculated independently of the game.
int64_t PriceOf(int from, int to) {
    // Level "from" is paid and level "to" is not, so equal levels cost 0. The step from 1 to 2
    // costs 4 + 96 = 100, the next ones 105 and 112, so PriceOf(1, 4) is 317. The counter has 64
    // bits because the square of a level near 100'000'000 doesn't fit into an int.
    int64_t sum = 0;
    for (int64_t level = from; level < to; ++level) sum += (level + 1) * (level + 1) + 96;
    return sum;
}

void SetTreasure(Player& player, int level, int spares) {
    nIdLvInfo& treasure = FindOrAddRow(player.play.playGearTreasure, 1);
    treasure.have = true;
    treasure.lv = level;
    treasure.cnt = spares;
}

class EnhanceScreenTest : public PlayerFixture {
protected:
    // Time stands still, so that the fight earns nothing.
    void OpenEnhance(HeadStart headStart, eMoveType tab = eMoveType::EnhanceGold) {
        EnterAs(std::move(headStart));
        // Stops the fight but not the screen: held buttons still repeat while Run passes.
        Time::SetScale(0);
        ASSERT_TRUE(Router::Jump(tab));
        Run(0.3);
    }
    void HoldBuy(const std::string& row, double seconds) {
        Do("hold " + row + "/buyButton " + std::to_string(seconds));
        Run(0.2);
    }
    void Buy(const std::string& row) {
        Tap(row + "/buyButton");
        Run(0.2);
    }
    // The result comes from the server's copy, so it proves that a level was really stored. The
    // local copy isn't const, because a stat without a row gets a new one there, which doesn't
    // touch the stored player.
    int StoredGoldLevel(int stat) {  // Saves first.
        SaveService::StartSave();
        Run(0.2);
        Player player = Stored();
        return FindOrAddRow(player.play.playCharEnhanceGold, stat).lv;
    }
    nIdLvInfo StoredTreasure(int id) {
        Player player = Stored();
        return FindOrAddRow(player.play.playGearTreasure, id);
    }
    // Opens "My stats" and returns its texts: "Attack|1.1A|Health|3.7A|".
    std::string MyStats() {
        // The bar after each text lets a test search for "|Attack speed|Max 200%|" and match whole
        // texts, not parts of longer ones. The panel stays open afterwards.
        Tap("powerButton");
        Run(0.3);
        std::string stats;
        for (Label* label : World::Find("stage/stats/lines")->GetAll<Label>(false))
            stats += label->Text() + "|";
        return stats;
    }
    static bool HasBadge(const std::string& button) { return Seen(button + "/badge"); }
    // Adds the difference, which is negative when the player has more gold than wanted.
    static void SetGold(const BigInt& gold) {
        AddGold(gold - Goods->gold);
        Run(0.1);
    }

    static HeadStart WithTreasure(int level, int spares) {
        // Stage 1-23 unlocks treasures.
        return {.stage = 130, .edit = [=](Player& player) { SetTreasure(player, level, spares); }};
    }
};

TEST_F(EnhanceScreenTest, TheFanfareWaitsForTheLastTap) {
    OpenEnhance({});
    SetGold(100'000);
    // Each purchase is followed by 0.2 s, too short a pause to end the series of taps, so the
    // sound must hold back until the longer wait below.
    for (int tap = 0; tap < 4; ++tap) {
        Buy("gold/content/cell0");
        EXPECT_FALSE(Heard("ReinforceSuccess")) << tap;
    }
    Run(0.4);
    EXPECT_TRUE(Heard("ReinforceSuccess"));
}

TEST_F(EnhanceScreenTest, ATapBuysOneStepAndAHeldButtonMany) {
    OpenEnhance({});
    SetGold(1'000'000);
    const BigInt attack = StatTotals::Instance.Attack();
    Buy("gold/content/cell0");
    EXPECT_EQ(GetGoldStatLevel(Attack), 2);
    EXPECT_GT(StatTotals::Instance.Attack(), attack);
    EXPECT_EQ(Says("cell0/body/values/nextText"), "120");  // The attack at level 3.
    EXPECT_EQ(Says("plate/valueText"), FormatString::TextBigNumber(StatTotals::Instance.BattlePower()));

    HoldBuy("gold/content/cell0", 1.05);  // It buys at once, again after 0.4 s, and then every 0.1 s.
    // Within 1.05 s, the button buys at 0 s and then at 0.4, 0.5 and so on up to 1.0 s, which
    // makes 8 purchases. One more or less depends on the frames.
    EXPECT_NEAR(GetGoldStatLevel(Attack), 2 + 8, 1);
    Tap("goldSteps/x10");
    // One step of ten leads from level 1 to 11.
    Buy("gold/content/cell1");
    EXPECT_EQ(GetGoldStatLevel(Health), 11);
    EXPECT_EQ(Goods->gold, 1'000'000 - PriceOf(1, GetGoldStatLevel(Attack)) - PriceOf(1, 11));
    EXPECT_EQ(StoredGoldLevel(Attack), GetGoldStatLevel(Attack));
    EXPECT_EQ(StoredGoldLevel(Health), 11);
}

TEST_F(EnhanceScreenTest, AHeldButtonGoesOnBuyingWhenADayBegins) {
    OpenEnhance({});
    SetGold(1'000'000);
    const DateTime yesterday = player.day;
    // Moves the clock to one second before midnight, so that the day changes while the finger is
    // down.
    Clock::Advance(TimeUtils::TimeToNextDay().TotalSeconds() - 1);
    Input::PressTouch(ScreenPosition(World::FindAll("gold/content/cell0/buyButton").front()));
    ASSERT_TRUE(Until([&] { return player.day > yesterday; }, 3));
    // Read after the day has changed, so that purchases from before midnight can't satisfy the
    // check below.
    const int level = GetGoldStatLevel(Attack);
    Run(1);
    EXPECT_GT(GetGoldStatLevel(Attack), level);
    Input::ReleaseTouch();
}

TEST_F(EnhanceScreenTest, AHeldButtonStopsWithTheGoldAndAGrayButtonSaysWhy) {
    OpenEnhance({});
    // 317 gold pays for levels 2, 3 and 4. The 5 left over are far from the 121 that level 5
    // costs.
    SetGold(PriceOf(1, 4) + 5);
    Input::PressTouch(ScreenPosition(World::FindAll("gold/content/cell0/buyButton").front()));
    Run(1.5);
    EXPECT_FALSE(Screens::Find("Enhance")->IsBusy()) << "the purchase ends before the finger has left";
    // The finger is still down here, so the purchase must have been completed without waiting for
    // its release.
    EXPECT_EQ(StoredGoldLevel(Attack), 4);
    Input::ReleaseTouch();
    Run(0.2);
    EXPECT_EQ(Goods->gold, 5);
    Buy("gold/content/cell0");
    EXPECT_EQ(GetGoldStatLevel(Attack), 4);
    EXPECT_EQ(Toast(), "Not enough: Gold");

    AddGold(1000);
    Run(0.1);
    Buy("gold/content/cell0");
    EXPECT_EQ(GetGoldStatLevel(Attack), 5);
}

TEST_F(EnhanceScreenTest, StatsUnlockAtLevelsOfOthersAndEndAtTheirMaximum) {
    OpenEnhance({.edit = [](Player& player) {
        // Seven levels below the maximum of 100'000'000.
        FindOrAddRow(player.play.playCharEnhanceGold, Health).lv = 99'999'993;
    }});
    SetGold(BigInt::PowerOfTen(18));
    EXPECT_EQ(Says("gold/content/cell4/body/state"), "Attack Lv.175");
    EXPECT_FALSE(Seen("gold/content/cell4/buyButton"));
    Tap("goldSteps/x100");
    // Two steps of 100 bring the attack from level 1 to 201, past the 175 that unlock the fifth
    // stat.
    Buy("gold/content/cell0");
    Buy("gold/content/cell0");
    EXPECT_TRUE(Seen("gold/content/cell4/buyButton"));
    const BigInt gold = Goods->gold;
    // The step is still 100, but only seven levels are left. The price must cover just those
    // seven.
    Buy("gold/content/cell1");
    EXPECT_EQ(gold - Goods->gold, PriceOf(99'999'993, 100'000'000));
    EXPECT_EQ(Says("gold/content/cell1/body/state"), "Max");
}

TEST_F(EnhanceScreenTest, MyStatsCountWhatASkillAddsToDungeonRewards) {
    constexpr int treasureNose = 4, firstPassive = 4;  // The id of a skill, and a slot of a set.
    // From awakening level 4 on, the skill adds 10 %.
    OpenEnhance({.goods = "PassiveSkill, 4, 1", .edit = [](Player& player) {
                     FindOrAddRow(player.play.playCharSkillPassive, treasureNose).awakenLevel = 4;
                     player.play.playUser->skillPresets[0][firstPassive] = treasureNose;
                 }});
    EXPECT_PRED_FORMAT2(testing::IsSubstring, "Gold Vault rewards|10.0%", MyStats());
}

TEST_F(EnhanceScreenTest, StatsSayThatTheyAreAtTheirLimitUnlessASkillLiftsIt) {
    constexpr int heavyHitter = 15, firstPassive = 4;  // The id of a skill, and a slot of a set.
    const auto reachLimits = [](Player& player) {
        for (const int treasure : {6, 12}) {  // They bring the attack speed to 252.4 %.
            FindOrAddRow(player.play.playGearTreasure, treasure).have = true;
            FindOrAddRow(player.play.playGearTreasure, treasure).lv = 100;
        }
        cArmor cap{.type = GoodsType::ArmorCap, .rarity = 1, .grade = 1, .lv = 1};
        // With 10'000 for each percent, the critical chance reaches its limit of 100 % from this
        // cap alone, while armor piercing stays at 99.99 %, just below, and must not be shown as
        // "Max".
        cap.extras = {{eEffectType::CrtRate, 1'000'000}, {eEffectType::Pierce, 999'900}};
        player.play.playUser->armorPresets[0][0] = GrantArmor(player, cap).id;
        player.play.playUser->skillPresets[0][firstPassive] = heavyHitter;
    };
    OpenEnhance({.stage = 130, .goods = "PassiveSkill, 15, 1", .edit = reachLimits}, eMoveType::Treasure);
    EXPECT_EQ(Says("treasures/content/cell5/body/note"), "Attack speed (at\u00A0max)");
    const std::string stats = MyStats();
    for (const char* line : {"|Armor piercing|99.99%|Critical chance|Max 100%|", "|Attack speed|Max 200%|"})
        EXPECT_PRED_FORMAT2(testing::IsSubstring, line, stats);

    // The edit happens on the server, so the client learns of it only by coming back. The same
    // treasures then show their full 252.40 % instead of the limit.
    client.Server().EditPlayers([](Player& player) {  // At this awakening, the skill lifts the limit.
        FindOrAddRow(player.play.playCharSkillPassive, heavyHitter).awakenLevel = 9;
    });
    ComeBack();
    ASSERT_TRUE(Router::Jump(eMoveType::Treasure));
    Run(0.3);
    EXPECT_EQ(Says("treasures/content/cell5/body/note"), "Attack speed");
    EXPECT_PRED_FORMAT2(testing::IsSubstring, "|Attack speed|252.40%|", MyStats());
}

TEST_F(EnhanceScreenTest, CriticalRateAtItsBestIsListedLast) {
    OpenEnhance({.edit = [](Player& player) {
        // ToStored is needed here: a row written directly under the id of critical chance would
        // count as levels from an earlier version, as the next test shows.
        player.play.playCharEnhanceGold =
            GoldStatLevels::ToStored({{CriticalRate, 8500}});  // The highest level.
    }});
    EXPECT_EQ(Says("gold/content/cell5/body/nameText"), "Critical chance") << "the last of six stats";
}

TEST_F(EnhanceScreenTest, LevelsFromEarlierVersionsKeepTheirBonus) {
    OpenEnhance({.edit = [](Player& player) {
        // Only earlier versions store critical chance under this id.
        FindOrAddRow(player.play.playCharEnhanceGold, CriticalRate).lv = 500;
    }});
    const auto bonus = [] { return StatTotals::Instance.Value(StatSource::Enhance, eEffectType::CrtRate); };
    EXPECT_EQ(bonus(), 549'000);  // 50'000 at level 1, and 1000 for each of the 499 others.
    // Read back instead of assumed to be 500, so that the checks below depend only on the level
    // rising by one and the bonus by 100.
    const int level = GetGoldStatLevel(CriticalRate);
    SetGold(BigInt::PowerOfTen(9));
    Buy("gold/content/cell4");
    SaveService::StartSave();
    Run(0.2);
    // Loading the game again shows that the old levels and the new one still add up after they
    // were stored: 549'000 + 100.
    EnterAgain();
    EXPECT_EQ(GetGoldStatLevel(CriticalRate), level + 1);
    EXPECT_EQ(bonus(), 549'100) << "a level now gives 100";
}

TEST_F(EnhanceScreenTest, ARefusedPurchaseCostsNothingAndOneWithALostAnswerCountsOnce) {
    OpenEnhance({});
    SetGold(500'000);
    // Remembers everything that a purchase changes besides the level, because a refusal must
    // restore each of these values.
    const BigInt used = Goods->goldUsed, power = StatTotals::Instance.BattlePower();
    SetFault({.path = "char/enhance/gold", .code = RefusalCode});
    HoldBuy("gold/content/cell0", 0.8);
    EXPECT_EQ(GetGoldStatLevel(Attack), 1);
    EXPECT_EQ(Goods->gold, 500'000);
    EXPECT_EQ(Goods->goldUsed, used);
    EXPECT_EQ(StatTotals::Instance.BattlePower(), power);
    Views::CloseAll();
    OpenScreen("Enhance");

    LoseAnswerOnce("char/enhance/gold");
    HoldBuy("gold/content/cell0", 0.8);
    // Input stays covered until the lost answer has been dealt with. Levels read earlier could
    // still change.
    ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }));
    const int level = GetGoldStatLevel(Attack);
    EXPECT_GT(level, 3);
    EXPECT_EQ(StoredGoldLevel(Attack), level);
    // The price of the reached level must be missing exactly once. A repeated request that counted
    // again would show in the gold or in the stored level.
    EXPECT_EQ(Goods->gold, 500'000 - PriceOf(1, level));
}

TEST_F(EnhanceScreenTest, ClosingTheGameDuringAPurchaseKeepsThePaidLevels) {
    OpenEnhance({});
    SetGold(500'000);
    Input::PressTouch(ScreenPosition(World::FindAll("gold/content/cell0/buyButton").front()));
    Run(1);
    // The finger is never lifted in this test, so the game restarts in the middle of the series.
    // After a second, about 8 purchases have been made.
    const int level = GetGoldStatLevel(Attack);
    ASSERT_GT(level, 5);
    Do("back");
    EXPECT_TRUE(Screens::IsOpen("Enhance"));  // It is busy.
    EnterAgain();
    // May be higher than the level read before, since the button went on buying until the restart.
    EXPECT_GE(GetGoldStatLevel(Attack), level);
    // The cheapest level costs 100, so a tolerance of 90 can't hide a level that was paid for and
    // lost, or one that was given for free.
    EXPECT_NEAR(Goods->gold.ToDouble(), 500'000. - double(PriceOf(1, GetGoldStatLevel(Attack))),
                90);  // The fight earns a little gold again.
}

TEST_F(EnhanceScreenTest, PointsAreSpentAndComeBackForGems) {
    OpenEnhance({.level = 12, .goods = "Currency, FreeGems, 2000"}, eMoveType::EnhancePoint);
    // Clears the points that the player has from the start, so that exactly 11 remain after the
    // next line.
    SetCurrency(Currency::LevelPoint, 0);
    AddLevelPoints(11);
    SetGold(777);
    const int gems = GetGems();
    const BigInt attack = StatTotals::Instance.Attack();
    Tap("account/reset");
    EXPECT_EQ(Toast(), "You haven't spent any points yet.");
    EXPECT_EQ(Says("lines/content/cell2/body/nameText"), "Gold found");
    EXPECT_EQ(Says("lines/content/cell4/body/state"), "Player Lv.20");

    Tap("pointSteps/x10");
    // The first purchase takes 10 of the 11 points. The hold goes on, but the last point doesn't
    // pay for another step of ten, so the level stays at 11.
    HoldBuy("lines/content/cell0", 1.5);
    EXPECT_EQ(GetPointStatLevel(Attack), 11);
    EXPECT_EQ(Says("account/pointsText"), "1");
    EXPECT_EQ(Stored().play.playCurrency->point, 1) << "the server must know what the player spends";
    EXPECT_GT(StatTotals::Instance.Attack(), attack);

    LoseAnswerOnce("char/enhance/point/reset");
    Tap("account/reset");
    Tap("questionPopup/yes");
    ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }));
    EXPECT_EQ(GetPointStatLevel(Attack), 1);
    // The 10 spent points come back and join the one that was left. Gold must not change, as the
    // reset concerns points alone.
    EXPECT_EQ(Goods->point, 11);
    EXPECT_EQ(GetGems(), gems - Const->lvPointResetPrice) << "paid once, although the first answer was lost";
    EXPECT_EQ(Goods->gold, 777);
    EXPECT_EQ(StatTotals::Instance.Attack(), attack);
}

// If each purchase waited for a save, quick taps would get lost.
TEST_F(EnhanceScreenTest, OnlyNewPointsAreSavedBeforeTheyAreSpent) {
    OpenEnhance({.level = 12}, eMoveType::EnhancePoint);
    // The stored gold shows whether a save took place: it follows SetGold only once the client has
    // saved.
    const auto savedGold = [this] { return Stored().play.playCurrency->gold; };
    AddLevelPoints(11);
    SetGold(100);
    Buy("lines/content/cell0");
    EXPECT_EQ(savedGold(), 100);
    SetGold(200);
    Buy("lines/content/cell0");
    // The gold is 200 by now, so the old value proves that the second purchase went through
    // without a save.
    EXPECT_EQ(savedGold(), 100);
    EXPECT_EQ(GetPointStatLevel(Attack), 3);
}

TEST_F(EnhanceScreenTest, LevelPointsHealTheHeroWhateverStatTheyRaise) {
    // OpenEnhance would stop the time at once, but the hero must first be in a fight. Time stops
    // after that, so that no hit changes the health between the two readings.
    EnterAs({.level = 12});
    const Battle& battle = BattleManager::CurrentBattle();
    ASSERT_TRUE(Until([&] { return battle.flow.IsFighting() && battle.hero.CanFight(); }));
    Time::SetScale(0);
    // Healing shows only if some health is missing.
    battle.hero.LoseHealth(500'000);
    const BigInt before = battle.hero.HealthPoints();
    SetCurrency(Currency::LevelPoint, 3);
    ASSERT_TRUE(Router::Jump(eMoveType::EnhancePoint));
    Run(0.3);
    Buy("lines/content/cell0");
    ASSERT_TRUE(Until([] { return !InputCover::IsOn(); }));
    EXPECT_EQ(GetPointStatLevel(Attack), 2);
    // The point went into attack, yet the hero gains what one level of health would add.
    EXPECT_EQ(battle.hero.HealthPoints() - before, GetGoldStat(Health)->abilityValueInc);
}

TEST_F(EnhanceScreenTest, BadgesLeadToAStepThatCanBePaid) {
    OpenEnhance({});
    // The chosen step stays in force after the screen is closed, so the badge outside asks for the
    // price of ten levels, which is 1465 gold. With 1464 it must stay dark.
    Tap("goldSteps/x10");
    Tap("head/closeButton");
    // Unspent points would light the badge too and hide what the gold does.
    SetCurrency(Currency::LevelPoint, 0);
    SetGold(PriceOf(1, 11) - 1);
    Run(1.2);
    EXPECT_FALSE(HasBadge("openEnhance"));
    AddGold(1);
    Run(1.2);
    EXPECT_TRUE(HasBadge("openEnhance"));
    Tap("openEnhance");
    EXPECT_TRUE(HasBadge("tabGold"));
    EXPECT_FALSE(HasBadge("tabPoints"));
    // A badge stands for the step chosen now. The gold pays for ten levels but not for a hundred,
    // so it goes out and returns with the smaller step.
    Tap("goldSteps/x100");
    EXPECT_FALSE(HasBadge("tabGold"));
    Tap("goldSteps/x10");
    EXPECT_TRUE(HasBadge("tabGold"));
    Buy("gold/content/cell0");
    EXPECT_FALSE(HasBadge("tabGold"));
}

TEST_F(EnhanceScreenTest, JumpsOpenOnlyUnlockedTabsAndTheBackKeyClosesTheStatsFirst) {
    // Treasures are still locked for this player, so the jump succeeds but ends at the gold tab,
    // with a message that names the stage.
    OpenEnhance({}, eMoveType::Treasure);
    const GameScreen& screen = *Screens::Find("Enhance");
    EXPECT_EQ(screen.TopViewCode(), GoldView);
    EXPECT_TRUE(Seen("tabTreasures/lock"));
    EXPECT_NE(Toast().find("1-23"), std::string::npos);  // The stage that unlocks treasures.
    Router::Jump(eMoveType::EnhancePoint);
    EXPECT_EQ(screen.TopViewCode(), PointsView);
    Tap("stage/powerButton");
    Run(0.1);
    EXPECT_EQ(Says("stats/lines/content/StatLine/valueText"), "1");  // The player's level.
    // The first press of the key closes just the panel with the stats. The second one, after a
    // pause, closes the screen.
    Do("back");
    EXPECT_FALSE(Seen("stage/stats"));
    Run(0.6);
    Do("back");
    EXPECT_FALSE(screen.IsOpen());
    Tap("openEnhance");
    // The screen remembers its last tab when it is opened again.
    EXPECT_EQ(screen.TopViewCode(), PointsView);
}

TEST_F(EnhanceScreenTest, EachSpareCopyIsOneTryToEnhanceATreasure) {
    OpenEnhance(WithTreasure(30, 40), eMoveType::Treasure);
    EXPECT_EQ(Says("treasures/content/cell0/body/chance"), "Success 45%");
    EXPECT_EQ(Says("treasures/content/cell1/body/state"), "Not owned");
    EXPECT_EQ(Says("treasures/content/cell1/body/values/now"), "0.00%");
    EXPECT_TRUE(HasBadge("tabTreasures"));
    // Takes one copy whether or not the try succeeds, so the count can be checked exactly, unlike
    // the level.
    Buy("treasures/content/cell0");
    EXPECT_EQ(StoredTreasure(1).cnt, 39);
    // Six seconds allow more than 50 tries, enough for the 39 copies left.
    HoldBuy("treasures/content/cell0", 6);
    EXPECT_EQ(StoredTreasure(1).cnt, 0);
    EXPECT_EQ(StoredTreasure(1).lv, GetTreasure(1)->level);
    // At 45 %, ten levels take about 22 of the 40 tries. The other 18 give about 5 more at 30 %,
    // which makes 15. The wide tolerance leaves room for luck.
    EXPECT_NEAR(GetTreasure(1)->level, 30 + 15, 9);  // From level 40 on, the chance is only 30 %.
    EXPECT_FALSE(HasBadge("tabTreasures"));
}

TEST_F(EnhanceScreenTest, ARefusedEnhancementIsUndoneAndAnOutdatedTreasureIsCorrected) {
    OpenEnhance(WithTreasure(1, 20), eMoveType::Treasure);
    RefuseOnce("gear/enhance/treasure");
    HoldBuy("treasures/content/cell0", 0.6);
    // Tries show at once on the client, so a refusal must give back the copies as well as take
    // back the levels.
    EXPECT_EQ(GetTreasure(1)->count, 20);
    EXPECT_EQ(GetTreasure(1)->level, 1);
    Views::CloseAll();
    Screens::Open("Enhance");

    // The server now has level 5 and 15 copies, while the client still believes in level 1 and 20.
    // The tap must end with the server's values, without a try of its own.
    client.Server().EditPlayers([](Player& player) { SetTreasure(player, 5, 15); });
    Buy("treasures/content/cell0");
    EXPECT_EQ(GetTreasure(1)->count, 15);
    EXPECT_EQ(GetTreasure(1)->level, 5);
}

TEST_F(EnhanceScreenTest, ClosingTheGameDuringATreasuresEnhancementCostsAndGivesNothing) {
    OpenEnhance(WithTreasure(1, 500), eMoveType::Treasure);
    Do("press 1 treasures/content/cell0/buyButton");  // The finger stays on the button.
    Run(0.8);
    SaveService::StartSave();  // The save contains tries that the server doesn't know of.
    Run(0.4);
    ASSERT_GT(GetTreasure(1)->level, 1);
    EnterAgain();
    // Levels bought with gold survive such a restart, but here the whole series is dropped. Client
    // and server must agree on that, despite the save in between.
    EXPECT_EQ(std::pair(GetTreasure(1)->level, GetTreasure(1)->count), std::pair(1, 500));
    EXPECT_EQ(std::pair(StoredTreasure(1).lv, StoredTreasure(1).cnt), std::pair(1, 500));
}

TEST_F(EnhanceScreenTest, SparesOfATreasureAtItsHighestLevelCanBeSold) {
    OpenEnhance(WithTreasure(99, 200), eMoveType::Treasure);
    // One success is enough to reach level 100. Fifteen seconds allow about 150 tries, so some of
    // the 200 copies are left to sell.
    HoldBuy("treasures/content/cell0", 15);
    ASSERT_EQ(GetTreasure(1)->level, 100);
    // Luck decides how many copies remain, so the expected price is computed from the count after
    // the hold.
    const int spares = GetTreasure(1)->count, gems = GetGems();
    ASSERT_GT(spares, 0);
    EXPECT_EQ(Says("treasures/content/cell0/sell/price/label"),
              FormatString::TextInt(spares * Const->gearTreasureSellPrice));
    Tap("treasures/content/cell0/sell");
    Run(0.5);
    EXPECT_EQ(GetGems(), gems + spares * Const->gearTreasureSellPrice);
    EXPECT_EQ(StoredTreasure(1).cnt, 0);
    Do("back");
    EXPECT_EQ(Says("treasures/content/cell0/body/state"), "Max");
}

TEST_F(EnhanceScreenTest, EveryTabFits) {
    OpenEnhance({.rich = true, .level = 12, .edit = [](Player& player) {
                     // Levels with many digits make the texts long, which is the hard case for the
                     // layout.
                     player.play.playCharEnhanceGold = GoldStatLevels::ToStored(
                         {{Attack, 12'345'678}, {Health, 9'900'000}, {CriticalDamage, 9'999'990}});
                     FindOrAddRow(player.play.playGearTreasure, 2).lv = 100;
                 }});
    ExpectViewFits("enhance_gold");
    EXPECT_EQ(Says("gold/content/cell5/body/values/nextText"), "200199.80%") << "each level shows its gain";
    Tap("tabTreasures");
    ExpectViewFits("enhance_treasures");
    Tap("tabPoints");
    Tap("stage/levelButton");
    ExpectViewFits("enhance_points");
}

}  // namespace
