/*
 * Checks how StatTotals turns bonuses from many sources into the hero's final numbers. The tests
 * feed a source through its setter and compare the getters with totals worked out by hand. Setters
 * that take a final flag recompute at once if it is true; with false, the totals wait for
 * CalcAllStat. Most expectations start from the hero that HeroOf builds, with 1000 attack and 2000
 * health, so a rate can be read straight off the result.
 */
#include <gtest/gtest.h>

#include "data/records/armor.h"
#include "data/store/armor.h"
#include "data/store/stat_totals.h"

using enum eEffectType;

namespace {

// Rates count in millionths, so this is 100 %. A bonus of 500000 adds half: 1000 attack becomes
// 1500.
constexpr int64_t Whole = 1'000'000;

// The hero with 1000 attack and 2000 health before any rate.
StatTotals HeroOf() {
    // The two stats are stored with false, which leaves the totals alone, and one CalcAllStat then
    // brings them all up to date.
    StatTotals hero;
    hero.ChangeCharStat(AtkBase, 1000, false);
    hero.ChangeCharStat(HpBase, 2000, false);
    hero.CalcAllStat();
    return hero;
}

int64_t Atk(const StatTotals& hero) {
    return hero.GetCharAtk().ToInt64();
}
int64_t Hp(const StatTotals& hero) {
    return hero.GetCharHp().ToInt64();
}

}  // namespace

// Without any source, amounts such as attack are 0. Rates that multiply something must be one
// whole, as a rate of 0 would wipe out what it is applied to, while pure additions such as the
// critical rate are 0.
TEST(Totals, NothingGivesNeutralTotals) {
    StatTotals hero;
    hero.CalcAllStat();
    EXPECT_EQ(Atk(hero), 0);
    EXPECT_EQ(Hp(hero), 0);
    EXPECT_EQ(hero.GetCharDef(), BigInt(0));
    for (int64_t rate :
         {hero.GetGoldDropRate(), hero.GetExpDropRate(), hero.GetChestDropRate(), hero.GetPetBoxDropRate(),
          hero.GetDungeonPetBonus(), hero.GetCharMov(), hero.GetCharSpd(), hero.GetSummonDmg(),
          hero.GetTotalDmgFinal(), hero.GetSkillDamage()})
        EXPECT_EQ(rate, Whole);
    for (int rate : {hero.GetCharPierce(), hero.GetCharCrtDam(), hero.GetCharCrtRate(), hero.GetDecDmg(),
                     hero.GetActiveLevelInc()})
        EXPECT_EQ(rate, 0);
}

// What each kind of source does to one total, worked by hand. Everything is recomputed by the change itself.
TEST(Totals, EverySourceFeedsItsTotal) {
    // Each row pairs one change with the total it should move. The lambdas capture nothing, so
    // they convert to plain function pointers, and Atk and Hp can stand in the same column.
    const struct {
        const char* source;
        void (*change)(StatTotals&);
        int64_t (*total)(const StatTotals&);
        int64_t expected;
    } cases[] = {
        {"gold stat", [](StatTotals& m) { m.ChangeCharStat(Pierce, 70, true); },
         [](const StatTotals& m) -> int64_t { return m.GetCharPierce(); }, 70},
        {"level points", [](StatTotals& m) { m.ChangeCharLevelPoint(Mov, 50000, true); },
         [](const StatTotals& m) { return m.GetCharMov(); }, Whole + 50000},
        {"awakening ability", [](StatTotals& m) { m.ChangeAwakenStat(HpBuff, 100000); }, Hp, 2200},
        {"equipped weapon", [](StatTotals& m) { m.SetWeaponDmgFinal(30000, true); },
         [](const StatTotals& m) { return m.GetTotalDmgFinal(); }, Whole + 30000},
        {"owned weapon", [](StatTotals& m) { m.SetWeaponHaveEffect(AtkFinal, 200000, 0, true); }, Atk, 1200},
        {"weapon slot", [](StatTotals& m) { m.SetWeaponExtra(1, AtkBuff, 500000, true); }, Atk, 1500},
        {"treasure of attack", [](StatTotals& m) { m.SetTreasure(AtkBuff, 300000, true); }, Atk, 1300},
        {"treasure of movement", [](StatTotals& m) { m.SetTreasure(Mov, 99, true); },
         [](const StatTotals& m) { return m.GetCharMov(); }, Whole + 4},
        {"treasure of speed", [](StatTotals& m) { m.SetTreasure(Spd, -9, true); },
         [](const StatTotals& m) { return m.GetCharSpd(); }, Whole - 1},
        {"skill levels", [](StatTotals& m) { m.SetSkillLevel(250000); },
         [](const StatTotals& m) { return m.GetSkillDamage(); }, 1250000},
        {"equipped pets of one kind",
         [](StatTotals& m) { m.SetPetEquipEffect(AtkBuff, 100000, AtkBuff, 200000, None, 5, true); }, Atk,
         1300},
        {"owned pet", [](StatTotals& m) { m.SetPetPosEffect(SummonDmg, 10000, true); },
         [](const StatTotals& m) { return m.GetSummonDmg(); }, Whole + 10000},
        {"makeup", [](StatTotals& m) { m.SetMakeup(100000, 0, 7, 0, 0, true); }, Atk, 1100},
        {"costume", [](StatTotals& m) { m.AddCostumeEfc(HpBuff, 500000, true); }, Hp, 3000},
        {"title", [](StatTotals& m) { m.AddTitleEffect(CrtRate, 4000, true); },
         [](const StatTotals& m) -> int64_t { return m.GetCharCrtRate(); }, 4000},
        {"arena tier",
         [](StatTotals& m) {
             // The first rate raises attack by 10 % to 1100 and the second raises health by 20 %
             // to 2400. The sum checks both at once.
             m.SetPvpTier({100000, 200000, 300000, 400000});
         },
         [](const StatTotals& m) { return Atk(m) + Hp(m); }, 1100 + 2400},
        {"guild", [](StatTotals& m) { m.SetGuildEffect(GoldDropRate, 60000); },
         [](const StatTotals& m) { return m.GetGoldDropRate(); }, Whole + 60000},
        {"advertisement", [](StatTotals& m) { m.OnAdBuff(AtkBuff, 1000000, true); }, Atk, 2000},
        {"robot", [](StatTotals& m) { m.ChangeRobotGrowStat(HpBuff, 50000, true); }, Hp, 2100},
        {"books", [](StatTotals& m) { m.SetBookEffect(DefBase, 12, true); },
         [](const StatTotals& m) { return m.GetCharDef().ToInt64(); }, 12},
        {"potion", [](StatTotals& m) { m.SetHordeNightPotionEffect(ActiveLvInc, 3, true); },
         [](const StatTotals& m) -> int64_t { return m.GetActiveLevelInc(); }, 3},
        // Types that a source doesn't know count for nothing.
        {"costume of movement", [](StatTotals& m) { m.AddCostumeEfc(Mov, 50000, true); },
         [](const StatTotals& m) { return m.GetCharMov(); }, Whole},
        {"title of defence", [](StatTotals& m) { m.AddTitleEffect(DefBase, 50, true); },
         [](const StatTotals& m) { return m.GetCharDef().ToInt64(); }, 0},
        {"slot 3", [](StatTotals& m) { m.SetWeaponExtra(3, AtkBuff, 500000, true); }, Atk, 1000},
    };
    // A fresh hero for each row keeps the sources from adding up.
    for (auto& c : cases) {
        StatTotals hero = HeroOf();
        c.change(hero);
        EXPECT_EQ(c.total(hero), c.expected) << c.source;
        // The total must stay the same when everything is computed again. A source that is counted
        // twice, or that only its own setter takes into account, would show here.
        hero.CalcAllStat();
        EXPECT_EQ(c.total(hero), c.expected) << c.source << ", all recomputed";
    }
}

// The treasure's rate is one factor, while costume and advertisement are added up into a second
// one: 1000 * 1.5 = 1500, then 1500 * (1 + 0.15 + 0.05) = 1800. If all three multiplied
// separately, the result would be 1811.
TEST(Totals, AttackMultipliesInTwoCutSteps) {
    StatTotals hero = HeroOf();
    hero.SetTreasure(AtkBuff, 500000, true);
    hero.AddCostumeEfc(AtkBuff, 150000, true);
    hero.OnAdBuff(AtkBuff, 50000, true);
    EXPECT_EQ(Atk(hero), 1800);
    // Without the advertisement the second factor is only 1.15, and 1500 * 1.15 = 1725.
    EXPECT_EQ(hero.GetCharAtkExcAd(), BigInt(1725));
    // Battle power has its own calculation, which has to be called after the totals are up to
    // date. Attack counts five times here and health once: 11000.
    hero.CalcBattlePower();
    EXPECT_EQ(hero.GetBattlePower(), BigInt(5 * 1800 + 2000));

    // A rate of one millionth makes 999 into 999.000999, and the fraction is cut off.
    StatTotals small;
    small.ChangeCharStat(AtkBase, 999, false);
    small.SetTreasure(AtkBuff, 1, false);
    small.CalcAllStat();
    EXPECT_EQ(Atk(small), 999);
}

// Setting slot 0 again drops what it gave before: attack falls back to 1000 while health rises to
// 3000. Setting it to None empties the slot.
TEST(Totals, AWeaponSlotIsReplacedNotAdded) {
    StatTotals hero = HeroOf();
    hero.SetWeaponExtra(0, AtkBuff, 500000, true);
    hero.SetWeaponExtra(0, HpBuff, 500000, true);
    EXPECT_EQ(Atk(hero), 1000);
    EXPECT_EQ(Hp(hero), 3000);
    hero.SetWeaponExtra(0, None, 0, true);
    EXPECT_EQ(Hp(hero), 2000);
}

TEST(Totals, ArmourGivesItsStatsAndExtras) {
    // Level 2 picks the second base value, 30000. The coefficients are in millionths too, so the
    // two pieces give 15000 and 3000 attack, and the same defence. For health one piece gives all
    // 30000 and the other nothing.
    DataHandler::armorBaseValues = {0, 30000};
    DataHandler::armorCoefficientAtks = DataHandler::armorCoefficientDefs = {500000, 100000};
    DataHandler::armorCoefficientHps = {1000000, 0};
    // The extra of 1000000 doubles the attack of both pieces together, 18000 to 36000. The other
    // extra must not change any of the totals checked here.
    const cArmor cap{.type = 211, .lv = 2, .extras = {{AtkBuff, 1000000}, {Immortal, 5}}};
    const cArmor uniform{.type = 212, .lv = 2};
    StatTotals hero;
    hero.SetArmorEffect(&cap, &uniform, nullptr, nullptr, nullptr, nullptr, true);
    EXPECT_EQ(Atk(hero), (15000 + 3000) * 2);
    EXPECT_EQ(hero.GetCharDef(), BigInt(18000));
    EXPECT_EQ(Hp(hero), 30000);
    // A null pointer stands for an empty place, so this takes all the armour off and its attack
    // goes back to 0.
    hero.SetArmorEffect(nullptr, nullptr, nullptr, nullptr, nullptr, nullptr, true);
    EXPECT_EQ(Atk(hero), 0);
    DataHandler::armors = {};
}

// The robot's 50 % lifts only the original to 1500. The copy shows 1000 without a call of
// CalcAllStat, and a change made to it afterwards leaves the original as it was.
TEST(Totals, ACopyIsIndependentAndHasNoRobots) {
    StatTotals hero = HeroOf();
    hero.ChangeRobotGrowStat(AtkBuff, 500000, true);
    StatTotals copy = StatTotals::CopyFrom(hero);
    EXPECT_EQ(Atk(copy), 1000);
    copy.SetGuildEffect(AtkBuff, 100000);
    EXPECT_EQ(Atk(hero), 1500);
}
