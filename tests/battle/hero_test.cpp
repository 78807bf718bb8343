// The hero's numbers, and what its passive skills hear.

#include <map>

#include "combat/hero_stats.h"
#include "tests/battle/battle_fixture.h"

namespace {

using enum eEffectType;
// Rates count in millionths: 500'000 is one half, so as a bonus it turns an attack of 1000 into
// 1500.
constexpr int Rate = 1'000'000;

// Answers with fixed stats and counts the calls that it gets. The stat tests read it through
// GetStat, and a running battle calls Start and EndPassive on it.
class FakePassive : public Passive {
public:
    FakePassive(std::map<eEffectType, int64_t> stats = {}) : stats_(std::move(stats)) {}
    // A stat that wasn't given counts as 0, so a test lists just the ones that matter to it.
    int64_t GetStat(eEffectType type) const override {
        const auto found = stats_.find(type);
        return found == stats_.end() ? 0 : found->second;
    }
    void Start(PassiveTrigger trigger) override { ++heard[trigger]; }
    void EndPassive() override { ++ended; }

    std::map<PassiveTrigger, int> heard;
    int ended = 0;

private:
    std::map<eEffectType, int64_t> stats_;
};

HeroStats Base() {
    HeroStats stats;
    stats.base.ChangeStatus(1000, 5000, 100, 50'000, 1'500'000, Rate, Rate, 3, 0, 10, 20, 30'000, Rate, 0, 0,
                            Rate);
    return stats;
}

TEST(HeroStatsTest, WithoutPassives) {
    const ReCalcStats c = Base().Rebuild({}, {});
    EXPECT_EQ(c.biAtk, 1000);
    EXPECT_EQ(c.iTargets, 3);
    EXPECT_EQ(c.iNAtkDmg, 1'030'000);
    EXPECT_EQ(c.decDmg, 950'000);
    EXPECT_TRUE(c.bSpdLimit);
    EXPECT_FALSE(c.bImmortal);
}

TEST(HeroStatsTest, PassivesBuildOnEachOther) {
    // Each passive works on the result of the one before it: 1000 grows by a tenth to 1100 and
    // then to 1210, whereas a plain sum of both rates would give 1200.
    FakePassive a{{{AtkBase, 100'000}, {AtkRange, 500'000}, {summonAddSkillRate, 25'000}}};
    FakePassive b{{{AtkBase, 100'000}, {NormalAtkTarget, 2}, {AtkLimit, 1}, {Immortal, 1}}};
    // The second arrangement has its gap in the middle. A null slot must be skipped and must not
    // end the list.
    for (const PassiveSlots& slots : {PassiveSlots{&a, &b, nullptr}, PassiveSlots{&a, nullptr, &b}}) {
        const ReCalcStats c = Base().Rebuild(slots, {});
        EXPECT_EQ(c.biAtk, 1210);
        EXPECT_FLOAT_EQ(c.fRange, 4.5f);
        EXPECT_EQ(c.iTargets, 5);
        EXPECT_FALSE(c.bSpdLimit);
        EXPECT_TRUE(c.bImmortal);
    }
    EXPECT_EQ(Base().Summons({&a, &b, nullptr}).SummonAddSkillRate, 2);
}

TEST(HeroStatsTest, BuffsOfSkillsEndAndThoseOfANightReplace) {
    HeroStats stats = Base();
    stats.SetBuffStat(eBuff::incAtk, 500'000);
    EXPECT_EQ(stats.Rebuild({}, {}).biAtk, 1500);
    // Buffs of skills add up, so the negative value takes the buff back. If it replaced the first
    // one, the attack would be 500.
    stats.SetBuffStat(eBuff::incAtk, -500'000);
    EXPECT_EQ(stats.Rebuild({}, {}).biAtk, 1000);
    stats.SetHordeNightStat(CrtRate, 10'000);
    // The second value replaces the first: 20 + 30'000, not 20 + 40'000.
    stats.SetHordeNightStat(CrtRate, 30'000);
    EXPECT_EQ(stats.Rebuild({}, {}).iCrtRate, 30'020);
}

using HeroTest = BattleFixture;

TEST_F(HeroTest, PassivesHearOfTheFight) {
    FakePassive passive({{GoldDropRate, 7}});
    Hero& hero = Parts().qzChar;
    hero.setPassive(1, &passive);
    EXPECT_EQ(passive.slotNum, 1);
    BattleManager::InitStage();
    ASSERT_TRUE(Until(5, [] { return !Parts().flow.Decided(); }));
    BattleManager::SetPassiveDelay(true);
    Step(14);
    // This has to come before the reads below, because the map's operator[] inserts a zero for a
    // trigger that wasn't heard.
    EXPECT_TRUE(passive.heard.empty()) << "they wait after a change";
    Step(4);
    EXPECT_EQ(passive.heard[PassiveTrigger::None], 1);
    EXPECT_GT(passive.heard[PassiveTrigger::Time], 1);
    EXPECT_GT(passive.heard[PassiveTrigger::NormalAtk], 0);
    // Slots count from 0, but these numbers count from 1. The passive in slot 1 therefore answers
    // to number 2.
    for (const auto& [num, stat] : {std::pair{1, 0}, {2, 7}, {3, 0}})
        EXPECT_EQ(BattleManager::GetPassiveStat(num, GoldDropRate), stat) << num;
    const int ended = passive.ended;
    // This also takes the pointer to the local passive out of the hero before the passive is
    // destroyed.
    hero.setPassive(1, nullptr);
    EXPECT_EQ(passive.ended, ended + 1);
}

TEST_F(HeroTest, ASkillSetThatDoesntExistIsEmpty) {
    // If preset 6 were clamped to 5, the loop would find this 3 instead of -1.
    DataHandler::PlayData->skillPresets[5].fill(3);
    for (const auto& [preset, passive] : {std::pair{5, 3}, {6, -1}, {-1, -1}}) {
        DataHandler::PlayData->usePreset = preset;
        Parts().skills.SetSkillPreset();
        EXPECT_EQ(Parts().skills.PassiveOfPreset(0), passive) << preset;
    }
}

}  // namespace
