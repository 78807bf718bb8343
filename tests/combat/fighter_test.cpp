// Hits, shields and crowd control on the field's real fighters, calculated by hand.

#include <set>

#include "combat/strikes/slow_zone.h"
#include "data/records/skills.h"
#include "engine/draw/drawable.h"
#include "engine/ui/graphics.h"
#include "tests/combat/fight_fixture.h"

namespace {

using FighterTest = FightFixture;

// Applies hits, shields, slows and stuns to fighters and compares the result with numbers worked
// out by hand. Many tests spawn a monster, let it arrive, act on it directly and read LostHealth.
// That value is the total since the monster entered, so the expectations within a test build on
// each other. Rates are in millionths, so 500'000 means a half. Idle stats keep bystanders from
// adding damage of their own, and time passes through Step, which lets a check stand just before
// or after a limit.
TEST(DamageTest, PierceIgnoresAPartOfTheDefense) {
    struct Case {
        int attack, defense, pierce, expected;
    };
    // The expected values fit attack x H / (H + defense), where H is HalvingDefense: a defense of
    // 3 H leaves 1000 / 4 = 250. Half a pierce turns 2 H into H, which gives 500. A negative
    // defense counts as none.
    for (const auto [attack, defense, pierce, expected] :
         {Case{1000, 0, 0, 1000}, Case{1000, -5, 0, 1000}, Case{1000, HalvingDefense, 0, 500},
          Case{1000, HalvingDefense, Million, 1000},
          Case{1000, HalvingDefense, 2 * Million, 1000},  // Pierce ignores the whole defense at most.
          Case{1000, 2 * HalvingDefense, Million / 2, 500}, Case{1000, 3 * HalvingDefense, 0, 250}})
        EXPECT_EQ(Damage::ApplyDefense(attack, defense, pierce), expected) << defense << ' ' << pierce;
}

TEST_F(FighterTest, CriticalsUseAtLeastTheDefaultMultiplier) {
    EXPECT_EQ(Damage::ApplyCritical(1000, 800'000), 1000);  // The fixture's default is a million.
    EXPECT_EQ(Damage::ApplyCritical(1000, 1'500'000), 1500);
    // With rates of zero and a million the outcome is certain, so the random roll can be tested
    // without a seed.
    EXPECT_FALSE(Damage::RollCritical(0));
    EXPECT_TRUE(Damage::RollCritical(Million));
}

TEST_F(FighterTest, DamageReductionDefenseVulnerabilityAndNightChangeAHit) {
    Monster& monster =
        AddMonster(0, {5, 0}, {.health = Million, .defense = HalvingDefense, .damageReduction = 200'000});
    Arrive();
    // Defense halves the 1000, and the reduction takes a fifth of the rest. The extra damage is half as much.
    monster.TakeHit({.attack = 1000, .extraRate = 500'000});
    EXPECT_EQ(LostHealth(monster), 400 + 200);
    monster.AddVulnerability(3, 500'000);
    // The vulnerability adds half of the damage, and the critical hit doubles the sum.
    monster.TakeHit({.attack = 1000, .criticalDamage = 2 * Million, .criticalRate = Million});
    // Defense and reduction leave 400 as before. Half more makes 600, and the critical doubles it
    // to 1200. The 600 in front is the loss from the first hit.
    EXPECT_EQ(LostHealth(monster), 600 + 1200);
    combat->field.night.damageToMonstersRate = 2 * Million;
    monster.TakeHit({1000});
    // This hit isn't critical, but the night doubles the 600 instead, so it costs 1200 again.
    EXPECT_EQ(LostHealth(monster), 1800 + 1200);
    // Together with the monster's own 200'000 this would take away 220 % of the damage, so the
    // result has to stop at zero.
    monster.AddBuff(eEffectType::DmgDec, 2 * Million);
    monster.TakeHit({1000});
    EXPECT_EQ(LostHealth(monster), 3000) << "a reduction never heals";
    // Just 3000 points are missing, so the rest of the healing is lost at full health.
    monster.Heal(Million);
    EXPECT_EQ(monster.HealthPoints(), Million);
}

TEST_F(FighterTest, EachProtectionLimitsTheDamage) {
    struct Case {
        Protection protection;
        int lost, counted;
    };
    for (const auto [protection, lost, counted] :
         {Case{Protection::None, 1500, 1500},
          Case{Protection::OnePoint, 2, 2},    // One for the hit and one for its extra damage.
          Case{Protection::Undying, 0, 1000},  // Extra damage to an undying fighter isn't counted.
          Case{Protection::Untouchable, 0, 0}}) {
        // Spawning into the same slot replaces the last round's monster, so the loss is counted
        // from full health again.
        Monster& monster =
            field->SpawnMonster(0, {.baseStats = IdleStats(), .position = {5, 0}, .protection = protection});
        Arrive();
        // The events add up on the field, so they are cleared before the hit that is measured.
        field->events = {};
        monster.TakeHit({.attack = 1000, .extraRate = 500'000});
        EXPECT_EQ(LostHealth(monster), lost);
        EXPECT_EQ(field->events.damageDealt, counted);
    }
}

TEST_F(FighterTest, NumbersTellWhatHappenedAndRiseWithEachHit) {
    Monster& monster = AddMonster(0, {5, 0});
    Arrive();
    const auto shown = [](const char* layer) {
        std::multiset<std::string> texts;
        for (const Label* label : World::Find(layer)->GetAll<Label>(false)) texts.insert(label->Text());
        return texts;
    };
    using Texts = std::multiset<std::string>;
    monster.TakeHit({.attack = 70, .extraRate = 500'000});
    monster.SetProtection(Protection::Untouchable);
    monster.TakeHit({70});
    hero->AddShield(1, 100);
    // The shield's 100 points take the whole 20, which is shown as a miss. LoseHealth still shows
    // its 9, although 80 points of shield are left.
    hero->TakeHit({20});
    hero->LoseHealth(9);
    hero->Heal(4);
    EXPECT_EQ(shown("onMonsters"), (Texts{"70", "MISS"}));
    EXPECT_EQ(shown("extra"), Texts{"35"});
    EXPECT_EQ(shown("onHero"), (Texts{"MISS", "9", "4"}));
    Step(0.6);
    EXPECT_EQ(shown("onMonsters"), Texts{});

    // The three hits fall into one frame. Numbers at the same height would merge in the set, so a
    // size of three proves that none covers another.
    for (int i = 0; i < 3; ++i) monster.TakeHit({1});
    std::set<float> heights;
    for (const Label* label : World::Find("onMonsters")->GetAll<Label>(false))
        heights.insert(label->object->Position().y);
    EXPECT_EQ(heights.size(), 3u);
    // Lets the old numbers vanish, so that an empty layer really shows the effect of the switch.
    Step(0.6);
    combat->numbers.enabled = false;
    monster.TakeHit({1});
    EXPECT_EQ(shown("onMonsters"), Texts{});
}

TEST_F(FighterTest, ShieldsAreUsedUpOldestFirstAndEndWithTheLife) {
    Arrive();
    hero->AddShield(5, 100);  // 100 millionths of a million health are 100 points.
    hero->AddShield(1, 200);
    hero->TakeHit({100});
    EXPECT_EQ(LostHealth(*hero), 0);
    // One shield is left because the hit used up the older one exactly. Taken from the newer one,
    // the 100 points would have left two.
    EXPECT_EQ(hero->ShieldCount(), 1);
    hero->TakeHit({250});
    // The second shield absorbs 200 of the 250 points.
    EXPECT_EQ(LostHealth(*hero), 50);
    EXPECT_EQ(hero->ShieldCount(), 0);
    hero->AddShield(0.5f, Million);
    Step(0.6);
    EXPECT_EQ(hero->ShieldCount(), 0);
    // A whole minute is far longer than the test runs, so this shield can't simply expire before
    // the check.
    hero->AddShield(60, Million);
    hero->Die();
    hero->Enter({});
    EXPECT_EQ(hero->ShieldCount(), 0);
}

TEST_F(FighterTest, DamageOverTimeEndsWithoutALastTickAndHasNoExtraDamage) {
    Monster& monster = AddMonster(0, {5, 0});
    Arrive();
    monster.Burn({.attack = 100, .extraRate = 500'000}, 3, 1);
    monster.Burn({10}, 3, 1);
    monster.Burn({1}, 3, 1);  // A third one has no effect.
    // Ticks fall after one and two seconds, but none at the end of the third. With extra damage,
    // the first burn would cost 150 a tick instead of 100.
    Step(4);
    EXPECT_EQ(LostHealth(monster), 220);  // 100 + 10 after one second, and again after two.
    // This burn ends before its first interval of one second is over, so it deals nothing.
    monster.Burn({100}, 0.5f, 1);
    Step(1);
    EXPECT_EQ(LostHealth(monster), 220);
}

TEST_F(FighterTest, ABossIsImmuneForAWhileAfterAStunOrPush) {
    Monster& boss = AddMonster(BossSlot.first, {5, 0});
    Monster& common = AddMonster(0, {-5, 0});
    Arrive();
    boss.Stun(1);
    common.Stun(1);
    // Both stuns have run out by now, so the next ones tell immunity from a stun that still lasts.
    Step(1.1);
    EXPECT_FALSE(boss.GetCrowdControl().IsStunned());
    for (Monster* one : {&boss, &common}) one->Stun(1);
    EXPECT_FALSE(boss.GetCrowdControl().IsStunned());
    EXPECT_TRUE(common.GetCrowdControl().IsStunned());
    common.Cure();
    EXPECT_FALSE(common.GetCrowdControl().IsStunned());
    // Waits until the boss's immunity is over, or the first push would have no effect either.
    Step(10);
    for (int i = 0; i < 2; ++i) {
        boss.Push(6);
        Step(0.6);
        EXPECT_FLOAT_EQ(boss.Position().x, 8);  // Only the first push moves it, by half its force.
    }
}

TEST_F(FighterTest, SlowedMonstersStillWalkAndPushesEndAtTheEdge) {
    Monster& monster = AddMonster(0, {18, 0}, {.health = 1000, .moveSpeed = Million});
    Step(0.82);  // Monsters need 0.8 seconds to enter.
    // Without a limit the push would carry the monster far beyond the edge. The position is
    // checked in each frame, since a look at the end would miss an overshoot that was corrected.
    monster.Push(100);
    for (int i = 0; i < 25; ++i) {
        Step();
        EXPECT_LE(monster.Position().x, 20);  // The field's edge.
    }
    EXPECT_GT(monster.Position().x, 19.9);

    monster.Slow(1, 0.4f);  // Its full speed is 10 units a second.
    EXPECT_FLOAT_EQ(monster.WalkingSpeed(), 6);
    monster.Slow(1, 0.3f);  // A weaker one changes nothing.
    EXPECT_FLOAT_EQ(monster.WalkingSpeed(), 6);
    monster.Slow(1, 1.2f);  // At most 90 % of the speed is lost.
    EXPECT_NEAR(monster.WalkingSpeed(), 1, 1e-4);
    Step(1.1);
    EXPECT_FLOAT_EQ(monster.WalkingSpeed(), 10);

    monster.Slow(3, 0.3f);
    monster.Slow(1, 0.3f);  // An equal one replaces it, although it is shorter.
    // After 0.9 seconds the shorter slow still works, and after 1.1 it is over. Had the first one
    // stayed, the speed would be 7 for three seconds.
    Step(0.9);
    EXPECT_FLOAT_EQ(monster.WalkingSpeed(), 7);
    Step(0.2);
    EXPECT_FLOAT_EQ(monster.WalkingSpeed(), 10);
}

TEST_F(FighterTest, ASecondSlowOfEqualStrengthLastsItsWholeTime) {
    Monster& monster = AddMonster(0, {18, 0}, {.health = 1000, .moveSpeed = Million});
    Arrive();
    for (int blow = 0; blow < 2; ++blow) {
        monster.Slow(1, 0.3f);
        Step(0.8);
    }
    // 1.6 seconds have passed. The first slow would have ended after 1.0, but the second began at
    // 0.8 and lasts until 1.8.
    EXPECT_FLOAT_EQ(monster.WalkingSpeed(), 7);
}

TEST_F(FighterTest, AMonsterWithTwiceTheAttackSpeedStrikesTwiceAsOften) {
    const auto hitsWith = [this](int bonus) {
        AddMonster(0, {1, 0}, AttackerStats(100)).AddBuff(eEffectType::Spd, bonus);
        EXPECT_TRUE(Until(5, [&] { return LostHealth(*hero) > 0; }));
        const BigInt before = LostHealth(*hero);
        Step(20);
        // The hero keeps his loss between the two calls, so the difference counts. Divided by the
        // attack of 100, it is the number of strikes.
        return double((LostHealth(*hero) - before).ToInt64()) / 100;
    };
    const double plain = hitsWith(0);
    // Without this, two monsters that never strike would pass the comparison below.
    EXPECT_GT(plain, 10);
    EXPECT_NEAR(hitsWith(Million), 2 * plain, 2);
}

TEST_F(FighterTest, AMonsterWalksUpAndStrikesWithItsBuffs) {
    BaseStats stats = AttackerStats(100);
    stats.moveSpeed = Million;
    Monster& monster = AddMonster(0, {15, 0}, stats);
    monster.AddBuff(eEffectType::AtkBuff, 500'000);
    monster.SetSlowingAttacks(2, 0.25f);
    ASSERT_TRUE(Until(5, [&] { return LostHealth(*hero) > 0; }));
    // One strike of 100 with half more from the buff. Until stops in the frame in which it lands,
    // so no second one is included.
    EXPECT_EQ(LostHealth(*hero), 150);
    EXPECT_NEAR(monster.Position().x, 3, 1.1);
    EXPECT_EQ(hero->GetCrowdControl().SlowFraction(), 0.25f);

    monster.SetFleeing(true);
    // Four seconds at 10 units a second are ample for the 17 or so units to the edge. The
    // unchanged loss shows that it doesn't strike on the way.
    Step(4);
    EXPECT_FLOAT_EQ(monster.Position().x, 20);  // The field's edge.
    EXPECT_EQ(LostHealth(*hero), 150);
}

TEST_F(FighterTest, ASleepingMonsterSleepsOnWhenItsFigureIsLoaded) {
    Monster& monster = AddMonster(BossSlot.first, {2, 0});
    monster.Remove();
    monster.AwaitFigure();
    monster.Enter({.baseStats = AttackerStats(100), .position = {2, 0}, .facesRight = true, .asleep = true});
    EXPECT_FALSE(monster.object->IsActive());
    // The figure arrives after the monster has fallen asleep, and putting it on must not wake the
    // monster.
    monster.Wear(nullptr);
    Step(5);
    monster.TakeHit({10});
    EXPECT_TRUE(monster.CanFight());
    EXPECT_TRUE(monster.FacesRight());
    // The hit on the sleeper costs nothing, and the sleeper doesn't strike the hero, who is within
    // its range.
    EXPECT_EQ(LostHealth(monster) + LostHealth(*hero), 0);
    monster.Wake();
    EXPECT_TRUE(Until(3, [&] { return LostHealth(*hero) > 0; }));

    field->SpawnMonster(BossSlot.first, {.baseStats = IdleStats(), .position = {2, 0}, .wakeDelay = 2});
    // The first hit comes after 1.5 seconds, before the monster wakes at 2, and the second after
    // 3.
    for (const int lost : {0, 10}) {
        Step(1.5);
        monster.TakeHit({10});
        EXPECT_EQ(LostHealth(monster), lost);
    }
}

TEST_F(FighterTest, AReusedSlotKeepsNothingOfItsLastMonster) {
    Monster& monster = AddMonster(0, {5, 0}, IdleStats(0, 10));
    Arrive();
    monster.Stun(9);
    monster.AddBuff(eEffectType::DefBase, 5);
    monster.TakeHit({100});
    // The hit has already killed the monster, so this second death must not be reported again.
    monster.Die();
    EXPECT_EQ(monster.GetActivity(), Activity::Die);
    EXPECT_EQ(field->events.deadSlots, std::vector{0}) << "the death is reported once";
    Step(1.5);  // The dead monster would be removed in half a second.
    AddMonster(0, {5, 0});
    // Passes the moment at which the dead monster was due for removal. The old stun of 9 seconds
    // would also still last, so both would show if they had survived the change.
    Step(3);
    EXPECT_TRUE(monster.CanFight());
    EXPECT_FALSE(monster.GetCrowdControl().IsStunned());
    EXPECT_EQ(monster.HealthFraction(), 1);
    EXPECT_EQ(monster.Stats().defense, 0);
}

TEST_F(FighterTest, ThePauseEndsWithItsLastHold) {
    Arrive();
    Hold first = combat->field.pause.Acquire();
    {
        const Hold second = combat->field.pause.Acquire();
        // The second hold still pauses the field, so the hit of 5 is ignored. Leaving the block
        // releases that hold, and the 7 counts.
        first.Release();
        hero->TakeHit({5});
    }
    hero->TakeHit({7});
    EXPECT_EQ(LostHealth(*hero), 7);
}

TEST_F(FighterTest, AHeroWhoCantDieOnlyReportsHisDefeat) {
    combat->SetRules({.heroCanDie = false});
    Arrive();
    hero->LoseHealth(Million);
    EXPECT_EQ(field->events.heroDefeats, 1);
    EXPECT_NE(hero->GetActivity(), Activity::Die);
}

TEST_F(FighterTest, ThunderStrikesOnceAndAMissileHits) {
    Monster& monster = AddMonster(0, {5, 0});
    Arrive();
    // Both rates refer to the hero's basic attack, which deals 1000.
    hero->LaunchStrike(ePassiveEffect::ThunderForward, 500'000, 1, 0.5f);
    Step(0.4);
    EXPECT_EQ(LostHealth(monster), 0);
    Step(0.2);
    EXPECT_EQ(LostHealth(monster), 500);
    // Gives the strike time to hit again by mistake. The loss has to stay at 500.
    Step(2.1);
    EXPECT_EQ(LostHealth(monster), 500);
    combat->strikes.DropMissile(1'500'000);
    Step(1.7);
    EXPECT_EQ(LostHealth(monster), 2000);
}

TEST_F(FighterTest, AZoneSlowsTheHeroWhileHeStandsInIt) {
    Arrive();
    auto* zone = World::SceneRoot()->AddChild("zone")->Add<SlowZone>();
    zone->Configure(*combat, 0.5f, 0.6f);
    Step(1);
    EXPECT_FLOAT_EQ(hero->GetCrowdControl().SlowFraction(), 0.6f);
    zone->object->SetPosition(Vec2{9, 0});
    // The slow may last a little after the hero has left the zone, so the check waits for it to
    // run out.
    Step(1.1);
    EXPECT_EQ(hero->GetCrowdControl().SlowFraction(), 0);
}

TEST_F(FighterTest, TheFieldStaysDarkUntilTheLastHoldIsReleased) {
    const auto dark = [] {
        // The shade fades, so its opacity is read after the change has had time to finish.
        Step(0.6);
        return World::Find("shade")->Get<SpriteView>()->color.a > 0.5f;
    };
    Hold first = combat->shade.Darken(), second = combat->shade.Darken();
    first.Release();
    EXPECT_TRUE(dark());
    second.Release();
    EXPECT_FALSE(dark());
}

}  // namespace
