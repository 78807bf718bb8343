#include <gtest/gtest.h>

#include "store/derived/stat_totals.h"

using enum eEffectType;
using enum StatSource;

namespace {

constexpr int64_t FullRate = 1'000'000;

// Returns the totals of a hero with 1000 attack and 2000 health, and without bonuses.
StatTotals SampleHero() {
    StatTotals hero;
    hero.Add(Enhance, AtkBase, 1000);
    hero.Add(Enhance, HpBase, 2000);
    return hero;
}

}  // namespace

TEST(Totals, AHeroWithoutBonusesHasNeutralTotals) {
    const StatTotals hero;
    EXPECT_EQ(hero.Attack() + hero.Health() + hero.Defense(), BigInt(0));
    for (auto type : {GoldDropRate, ExpDropRate, ChestDropRate, PetBoxDropRate, DgPetBonus, Mov, Spd,
                      SummonDmg, DmgFinal, SkillDamage})
        EXPECT_EQ(hero.Total(type), FullRate);
    for (auto type : {Pierce, CrtDam, CrtRate, DmgDec, ActiveLvInc, EnemyAtkDec})
        EXPECT_EQ(hero.Total(type), 0);
}

// Each row adds one value to a new sample hero. `expected` is the total of its type, calculated by hand. For
// AtkBuff, AtkFinal and HpBuff, it is the hero's attack or health.
TEST(Totals, EverySourceFeedsItsTotal) {
    const struct {
        StatSource source;
        eEffectType type;
        int64_t value, expected;
    } cases[] = {
        {Enhance, Pierce, 70, 70},
        {LevelPoint, Mov, 50000, FullRate + 50000},
        {LevelPoint, ChestDropRate, 990000, FullRate + 990000},
        {AwakenLevel, AtkBuff, 100000, 1100},
        {AwakenExtra, HpBuff, 100000, 2200},
        {WeaponEquip, DmgFinal, 30000, FullRate + 30000},
        {WeaponHave, AtkFinal, 200000, 1200},
        {WeaponExtra, AtkBuff, 500000, 1500},
        {ArmorBase, DefBase, 18, 18},
        {ArmorExtra, DgBonus, 5, FullRate + 5},
        {Treasure, AtkBuff, 300000, 1300},
        {SkillLevel, SkillDamage, 250000, 1250000},
        {PetEquip, AtkBuff, 300000, 1300},
        {PetHave, SummonDmg, 10000, FullRate + 10000},
        {Makeup, AtkBuff, 100000, 1100},
        {Costume, HpBuff, 500000, 3000},
        {Title, CrtRate, 4000, 4000},
        {PvpTier, HpBuff, 200000, 2400},
        {Guild, GoldDropRate, 60000, FullRate + 60000},
        {AdBuff, AtkBuff, 1000000, 2000},
        {HotTime, ExpDropRate, 1000000, 2 * FullRate},
        {Robot, HpBuff, 50000, 2100},
        {BookStep, DefBase, 12, 12},
        {BookSet, DmgDec, 12, 12},
        {HordeNight, ActiveLvInc, 3, 3},
        // Types that a source doesn't know count for nothing.
        {Costume, Mov, 50000, FullRate},
        {Title, DefBase, 50, 0},
        {ArmorExtra, Immortal, 5, 0},
    };
    for (auto& [source, type, value, expected] : cases) {
        StatTotals hero = SampleHero();
        hero.Add(source, type, value);
        const BigInt total = type == AtkBuff || type == AtkFinal ? hero.Attack()
                             : type == HpBuff                    ? hero.Health()
                                                                 : BigInt(hero.Total(type));
        EXPECT_EQ(total, BigInt(expected)) << "source " << int(source);
    }
}

// The bonuses of the costume and the boost are added up and form the second factor.
TEST(Totals, AttackIsMultipliedInTwoStepsAndRoundedDown) {
    StatTotals hero = SampleHero();
    hero.Add(Treasure, AtkBuff, 500000);
    hero.Add(Costume, AtkBuff, 150000);
    hero.Add(AdBuff, AtkBuff, 50000);
    EXPECT_EQ(hero.Attack(), BigInt(1800));              // 1000 x 1.5 x 1.2
    EXPECT_EQ(hero.AttackWithoutBoost(), BigInt(1725));  // 1000 x 1.5 x 1.15
    EXPECT_EQ(hero.BattlePower(), BigInt(5 * 1800 + 2000));

    StatTotals small;
    small.Add(Enhance, AtkBase, 999);
    small.Add(Treasure, AtkBuff, 1);
    EXPECT_EQ(small.Attack(), BigInt(999));
}
