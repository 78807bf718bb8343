// The hero's stats and attacks.

#include <map>

#include "engine/draw/particles.h"
#include "tests/combat/fight_fixture.h"

namespace {

using enum eEffectType;
using HeroTest = FightFixture;

using Effect = ePassiveEffect;

// Equips a made-up passive skill that always gives these effects.
void Equip(Hero& hero, const std::map<Effect, int>& effects) {
    std::vector<PassiveEffect> rows;
    for (const auto& [effect, value] : effects)
        rows.push_back({.passiveEffect = effect, .effectValue = value, .duration = -1});
    FightFixture::AddPassive(hero, rows);
}

TEST_F(HeroTest, PassivesBuildOnEachOther) {
    Equip(*hero, {{Effect::Atk, 100'000}, {Effect::AtkRange, 500'000}, {Effect::SummonAtkDouble, 25'000}});
    Equip(*hero, {{Effect::Atk, 100'000}, {Effect::Hp, 500'000}, {Effect::Immortal, 1}});
    hero->SetStatus(IdleStats(1000));
    EXPECT_EQ(hero->Stats().basicAttack, 1210);               // 1000 x 1.1 x 1.1.
    EXPECT_FLOAT_EQ(hero->Stats().range, 3);                  // 2 x 1.5.
    EXPECT_EQ(hero->Stats().summonBonus.extraHitPercent, 2);  // 2.5, rounded down.
    Arrive();
    hero->TakeHit({500});  // It costs an immortal hero only one of his 1.5 million points.
    hero->SetStatus(IdleStats(1000), Hero::KeepHealth);
    EXPECT_EQ(hero->HealthPoints(), 1'499'999)
        << "KeepHealth also keeps the health that a passive skill has added";
}

TEST_F(HeroTest, ABasicAttackUsesPassivesAndBuffs) {
    for (int i = 0; i < 5; ++i) AddMonster(i, {2 + 0.1f * float(i), 0});
    Equip(*hero,
          {{Effect::NormalAtk, 200'000}, {Effect::NormalAtkAdd, 1}, {Effect::NormalAtkAddDmg, 500'000}});
    BaseStats status = AttackerStats(1000);
    status.finalDamage = 2 * Million;
    status.basicAttackBonus = 100'000;
    hero->SetStatus(status);
    hero->SetAttackBonus(0, 250'000, 0);
    hero->AddBuff(AtkBuff, 600'000);
    hero->SetNightBonus(NormalAtk, 900'000);
    hero->SetNightBonus(NormalAtk, 200'000);  // It replaces the first one.
    hero->SetNextAttackExtra(100'000);
    combat->meter.enabled = true;

    // The first hit deals 1000 x 1.6 x 1.25 x 2 x (1 + 0.2 + 0.1 + 0.2) = 6000. The added hit deals
    // 50 % more, 9000. SetNextAttackExtra raises only the first attack, by a tenth. Each attack hits three
    // monsters, the lowest slots first.
    const Fighter& first = *combat->field.fighters[0];
    for (const int lost : {16'500, 16'500 + 15'000}) {
        const BigInt before = LostHealth(first);
        ASSERT_TRUE(Until(3, [&] {
            hero->SetStatus(status, Hero::KeepHealth);  // An answer of the server may do this in any frame.
            return LostHealth(first) != before;
        }));
        for (size_t i = 0; i < 5; ++i)
            EXPECT_EQ(LostHealth(*combat->field.fighters[i]), i < 3 ? lost : 0) << i;
    }
    combat->meter.AddSecond();
    // Two attacks hit three monsters. The meter leaves out what SetNextAttackExtra adds.
    EXPECT_EQ(combat->meter.BasicAttackDamagePerSecond(), 2 * 3 * 15'000);

    combat->SetRules({});
    EXPECT_EQ(hero->Stats().basicAttackDamageRate, 1'300'000) << "a night's bonus ends with the night";
}

// The scene "sparring" has a plain fighter in the hero's place.
class SparringTest : public FightFixture {
protected:
    std::string Scene() const override { return "sparring"; }
};

TEST_F(SparringTest, APlainFighterHitsOnlyItsTargetAndShowsTwoCutsInTurn) {
    Step(0.75);  // In this scene, a fighter needs 0.8 seconds to enter.
    EXPECT_FALSE(hero->CanFight());
    Step(0.1);
    EXPECT_TRUE(hero->CanFight());

    const Monster &near = AddMonster(0, {2, 0}), &beside = AddMonster(1, {2.1f, 0.1f});
    hero->SetStatus(AttackerStats(1000));
    const auto* cut = hero->object->Find("aim/cut")->Get<Particles>();
    const auto* other = hero->object->Find("aim/cutAgain")->Get<Particles>();
    for (const bool first : {true, false, true}) {
        const BigInt before = LostHealth(near);
        ASSERT_TRUE(Until(3, [&] { return LostHealth(near) != before; }));
        EXPECT_EQ(std::pair(cut->IsPlaying(), other->IsPlaying()), std::pair(first, !first));
    }
    EXPECT_EQ(LostHealth(beside), 0);
    EXPECT_FLOAT_EQ(field->events.strongestShake, 0.15f);  // The scene sets this strength.
}

TEST_F(SparringTest, APlainFighterUsesEverySkillThatWasTapped) {
    Arrive();
    AddMonster(0, {2, 0}, IdleStats(0, BigInt::PowerOfTen(15)));
    hero->SetStatus({.attack = 1000, .health = Million, .range = 20});
    for (const int slot : {0, 1}) DataHandler::FillSkillSlot(0, slot, slot + 1);
    combat->skills.SlotsOf(Side::Friendly).ResetCooldowns();
    for (const size_t slot : {0, 1}) combat->skills.Tap(slot);
    EXPECT_TRUE(Until(5, [&] { return field->events.skillCasts == 2; })) << field->events.skillCasts;
}

TEST_F(HeroTest, AttacksAreAsFrequentAsTheAttackSpeedUpToItsLimit) {
    const Monster& monster = AddMonster(0, {2, 0});
    const auto attacksInTenSeconds = [&](float speed) {
        BaseStats status = AttackerStats(1);
        status.attackSpeed = speed * Million;
        hero->SetStatus(status);
        Step(2);
        const BigInt before = LostHealth(monster);
        Step(10);
        return (LostHealth(monster) - before).ToInt();
    };
    EXPECT_NEAR(attacksInTenSeconds(1), 10, 1);
    EXPECT_NEAR(attacksInTenSeconds(4), 20, 1);  // The limit is two attacks a second.
    Equip(*hero, {{Effect::AtkSpdLimit, 1}});    // Removes the limit.
    EXPECT_NEAR(attacksInTenSeconds(4), 40, 4);
}

TEST_F(HeroTest, TheHeroIsFrozenUntilTheLastHoldIsReleased) {
    const Monster& monster = AddMonster(0, {2, 0});
    hero->SetStatus(AttackerStats(1));
    Hold first = hero->frozen.Acquire(), second = hero->frozen.Acquire();
    first.Release();
    Step(4);
    EXPECT_EQ(LostHealth(monster), 0);
    second.Release();
    Step(2);
    EXPECT_GT(LostHealth(monster), 0);
}

TEST_F(HeroTest, ARushInADuelEndsWithABounce) {
    StartDuel({10, 0});
    Step(1.5);
    hero->Rush(8);  // 8 units in half a second.
    Step(0.25);
    EXPECT_EQ(hero->GetActivity(), Activity::Rush);
    const float reached = hero->Position().x;
    EXPECT_NEAR(reached, 4, 0.3);
    hero->BounceOffOpponent();  // Knocks him back by 2.5 units.
    Step(0.7);
    EXPECT_NEAR(hero->Position().x, reached - 2.5f, 0.01);
    EXPECT_NE(hero->GetActivity(), Activity::Rush);
}

}  // namespace
