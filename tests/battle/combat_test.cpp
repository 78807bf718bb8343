// Blows, shields and crowd control on the field's real fighters, worked out by hand.

#include "battle/battle_tables.h"
#include "combat/damage_object.h"
#include "data/store/stat_totals.h"
#include "engine/draw/drawable.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics.h"
#include "tests/battle/combat_fixture.h"
#include "ui/screens/screens.h"

namespace {

using Damage::Rate;

using CombatTest = CombatFixture;

// Plays blows, shields, stuns, slows, pushes and timed effects on fighters of a running field and
// compares the outcome with sums done by hand. The fixture's hero has 1000 attack and a million
// health, and rates are parts of a million, so a shield of 100 holds 100 health. Monsters are
// summoned into numbered slots, and Arrive gives them time to come in before a test acts on them.
// Lost counts from full health, so the expected losses add up from blow to blow within a test.
TEST(DamageTest, DefenceAndPierce) {
    struct Case {
        int atk, def, pierce, left;
    };
    // A defence of 15198 halves a blow, and three times as much, 45594, leaves a quarter. Piercing
    // takes its share off the defence first: half of 30396 is 15198, which leaves 500 again. A
    // negative defence counts as none and doesn't strengthen the blow.
    for (const auto [atk, def, pierce, left] :
         {Case{1000, 0, 0, 1000}, Case{1000, -5, 0, 1000}, Case{1000, 15198, 0, 500},
          Case{1000, 15198, Rate, 1000}, Case{1000, 15198, 2 * Rate, 1000},  // no more than all of it
          Case{1000, 30396, Rate / 2, 500}, Case{1000, 45594, 0, 250}})
        EXPECT_EQ(Damage::AfterDefence(atk, def, pierce), left) << def << ' ' << pierce;
}

TEST_F(CombatTest, CriticalsNeverFallBelowTheServersMultiplier) {
    // The fixture sets DefaultCrtDam to Rate, a multiplier of 1, so 0.8 is raised to 1 while 1.5
    // stays as it is.
    EXPECT_EQ(Damage::CalcCrtDam(1000, 800'000), 1000);
    EXPECT_EQ(Damage::CalcCrtDam(1000, 1'500'000), 1500);
    EXPECT_FALSE(Damage::IsCritical(0));
    EXPECT_TRUE(Damage::IsCritical(Rate));
}

TEST_F(CombatTest, AHitThroughAllThatChangesIt) {
    Monster& monster = MonsterAt(0, {5, 0}, Status(0, 1'000'000, 15198, 200'000));
    Arrive();
    // 1000 halved by defence, a fifth less; half of what passed the defence again as an addition.
    monster.GetDamage({1000, 0, 0, 0, 500'000});
    EXPECT_EQ(Lost(monster), 400 + 200);
    monster.SetIncHitDmg(3, 500'000);
    monster.GetDamage({1000, 2'000'000, Rate});
    // Without the increase this blow would take 800. SetIncHitDmg adds half of that, which makes
    // 1200 on top of the 600 from before.
    EXPECT_EQ(Lost(monster), 600 + 1200);
    monster.iImmortal = Fighter::ImtOne;
    monster.GetDamage({1000, 0, 0, 0, 500'000});
    // ImtOne lets one health through for the blow and one for its addition, so 1800 becomes 1802.
    // ImtDie below lets nothing through, however large the blow.
    EXPECT_EQ(Lost(monster), 1802);
    monster.iImmortal = Fighter::ImtDie;
    monster.GetDamage({BigInt::PowerOfTen(20)});
    EXPECT_EQ(Lost(monster), 1802);
}

TEST_F(CombatTest, ShieldsTakeTheOldestFirst) {
    Arrive();
    HeroOf().setShield(5, 100);  // of a million health
    HeroOf().setShield(1, 200);
    // The blow uses up the first shield exactly, although the second would run out sooner.
    // GetShield then gives 1, the number of shields left, and not the 200 health that the other
    // still holds.
    HeroOf().GetDamage({100});
    EXPECT_EQ(Lost(HeroOf()), 0);
    EXPECT_EQ(HeroOf().GetShield(), 1);
    // The remaining shield takes 200 of the 250, and the other 50 reach the hero's health.
    HeroOf().GetDamage({250});
    EXPECT_EQ(Lost(HeroOf()), 50);
    EXPECT_EQ(HeroOf().GetShield(), 0);
    HeroOf().setShield(0.5f, Rate);
    Step(0.6);
    EXPECT_EQ(HeroOf().GetShield(), 0);
}

TEST_F(CombatTest, DamageOverTimeEndsWithoutALastTick) {
    Monster& monster = MonsterAt(0, {5, 0});
    Arrive();
    monster.SetDamageSec({100}, 3, 1);
    monster.SetDamageSec({10}, 3, 1);
    monster.SetDamageSec({1}, 3, 1);  // a third finds no room
    Step(4);
    // Each effect lasts 3 seconds and ticks after the first and the second, but not at its end: 2
    // * (100 + 10) = 220. The third effect would have added 2 more.
    EXPECT_EQ(Lost(monster), 220);
    // This one ends before its first tick is due, so it does nothing.
    monster.SetDamageSec({100}, 0.5f, 1);
    Step(1);
    EXPECT_EQ(Lost(monster), 220);
}

TEST_F(CombatTest, ABossRestsBetweenStuns) {
    // Slot 220 makes this monster a boss. The common one gets the same stuns, to show that the
    // rest after a stun belongs to bosses alone.
    Monster& boss = MonsterAt(220, {5, 0});
    Monster& common = MonsterAt(0, {-5, 0});
    Arrive();
    boss.SetStun(1);
    common.SetStun(1);
    Step(1.1);
    EXPECT_FALSE(boss.Crowd().bStun);
    for (Monster* one : {&boss, &common}) one->SetStun(1);
    EXPECT_FALSE(boss.Crowd().bStun);
    EXPECT_TRUE(common.Crowd().bStun);
    common.ResetDebuff();
    EXPECT_FALSE(common.Crowd().bStun);
    // The rest is over after ten more seconds, and the boss can be stunned again.
    Step(10);
    boss.SetStun(1);
    EXPECT_TRUE(boss.Crowd().bStun);
}

TEST_F(CombatTest, SlowsAndPushes) {
    CreatureStatus walker = Status(0, 1000);
    walker.fMov = Rate;
    Monster& monster = MonsterAt(0, {10, 0}, walker);
    Arrive();
    monster.SetDecMove(1, 0.4f);
    EXPECT_FLOAT_EQ(monster.WalkingSpeed(), 6);
    monster.SetDecMove(1, 0.3f);  // a weaker one changes nothing
    EXPECT_FLOAT_EQ(monster.WalkingSpeed(), 6);
    Step(1.1);
    EXPECT_FLOAT_EQ(monster.WalkingSpeed(), 10);

    const float before = monster.GetPos().x;
    ASSERT_FALSE(monster.GetisFront()) << "it looks at the hero";
    monster.PushFrame(6);
    Step(0.6);
    // The push carries it about 3 units away from the hero. The wide tolerance covers what it
    // walks back towards him in the meantime.
    EXPECT_NEAR(monster.GetPos().x, before + 3, 1.1);  // and it walks on
    Parts().combat.field.letsPush = false;
    const float pushed = monster.GetPos().x;
    Dispatch().PushToEnemy(Reach::All(), 6);
    Step(0.1);
    // The monster may still walk towards the hero, which makes x smaller, so the test asks that it
    // isn't farther away and not that it stands still.
    EXPECT_LE(monster.GetPos().x, pushed);
}

TEST_F(CombatTest, BoxesCountsAndRings) {
    Monster& near = MonsterAt(3, {1.5f, 0});
    Monster& far = MonsterAt(7, {2, 0});
    Monster& outside = MonsterAt(9, {9, 0});
    Arrive();
    const Bounds box{{}, {6, 6, 6}};
    EXPECT_TRUE(Dispatch().DamageToEnemy(box, {10}, {}, 3));
    EXPECT_FALSE(Dispatch().DamageToEnemy(box, {10}, {}, 3)) << "once with the same count";
    EXPECT_TRUE(Dispatch().DamageToEnemy(box, {10}));
    // The 2 cuts the middle out of the box: the monster at 1.5 is spared, while the one at exactly
    // 2 is hit. So near stays at 10 + 10 and far comes to 10 + 10 + 100.
    EXPECT_TRUE(Dispatch().DamageToEnemy(Reach(box, 2), {100}));
    EXPECT_EQ(Lost(near), 20);
    EXPECT_EQ(Lost(far), 120);
    EXPECT_EQ(Lost(outside), 0);

    // A blow takes the lowest slots, and whom it was aimed at where nobody stands in the way.
    Dispatch().DamageToEnemyTargets(box, 9, 1, {1}, {});
    // Nobody stands in this small box, so the blow goes to slot 9, at which it was aimed, although
    // that monster is outside the box.
    Dispatch().DamageToEnemyTargets({{0, 12}, {1, 1, 1}}, 9, 3, {1000}, {});
    EXPECT_EQ(Lost(near), 21);
    EXPECT_EQ(Lost(far), 120);
    EXPECT_EQ(Lost(outside), 1000);
    EXPECT_FALSE(Dispatch().DamageToEnemy(500, {10}));
}

TEST_F(CombatTest, WhoIsNearest) {
    const BattleTargets& targets = Parts().combat.targets;
    EXPECT_EQ(targets.GetTargetIndex(true), -1);
    MonsterAt(5, {3, 0});
    MonsterAt(2, {-3, 0});
    MonsterAt(8, {1, 0}).SetBattleEnable(false);
    MonsterAt(11, {0, 9});
    Arrive();
    // Slots 2 and 5 are equally far away, and the lower one wins. Slot 8 is nearer but is passed
    // over, as it doesn't take part in the battle.
    EXPECT_EQ(targets.GetTargetIndex(true), 2);
    EXPECT_EQ(targets.GetTargetIndexFar(true), 11);
    EXPECT_EQ(targets.GetTargetIndexExceptObj({}, true, 8), 2);
    // This search does count slot 8, unlike GetTargetIndex, so with slot 2 left out it finds the
    // monster one unit away.
    EXPECT_EQ(targets.GetTargetIndexExceptObj({}, true, 2), 8);
    EXPECT_EQ(targets.GetTargetIndex(false), 0) << "the hero";
    EXPECT_EQ(targets.GetTargetPosInBounds(true, {{0, 9}, {2, 2, 2}}), 11);
}

TEST_F(CombatTest, ASlotIsUsedAgainWithoutItsLastLife) {
    Monster& monster = MonsterAt(0, {5, 0}, Status(0, 10));
    Arrive();
    monster.SetStun(9);
    monster.GetDamage({100});
    EXPECT_EQ(monster.State(), eState::die);
    Step(1.5);  // it would be taken away in half a second
    MonsterAt(0, {5, 0});
    // Together 4.5 seconds have passed since the death, so the old removal has come due, while the
    // stun of 9 seconds would still hold if the new monster had inherited it. The reference stays
    // good because the slot's object is used again.
    Step(3);
    EXPECT_TRUE(monster.IsBattleAvail());
    EXPECT_FALSE(monster.Crowd().bStun);
    EXPECT_EQ(monster.GetHpPer(), 1);
}

TEST_F(CombatTest, StepsBackAndWandering) {
    CreatureStatus walker = Status(0, 1000);
    walker.fMov = Rate;
    Monster& monster = MonsterAt(0, {5, 0}, walker);
    Arrive();
    Fighter::B_BattlePause = true;  // only what the steps do
    const float before = monster.GetPos().x;
    monster.BackToTarget();
    EXPECT_NEAR(monster.GetPos().x, before + 0.2f, 1e-4f);
    monster.FrontToTargetR(3);
    EXPECT_EQ(monster.State(), eState::rush);
    Step(1);
    // The 3 units of the rush add to the 0.2 of the step back, both away from the hero.
    EXPECT_NEAR(monster.GetPos().x, before + 3.2f, 1e-3f);

    const Vec3 start = monster.GetPos();
    float farthest = 0;
    for (int i = 0; i < 300; ++i) {
        monster.RandomMove();
        Step();
        // The largest distance counts and not the last, as wandering may lead it back to where it
        // began.
        farthest = std::max(farthest, BattleTargets::CalcDistance(start, monster.GetPos()));
    }
    EXPECT_GT(farthest, 1);
    EXPECT_LT(farthest, 16) << "at its ease";
}

TEST_F(CombatTest, ThunderStrikesOnceAndGoes) {
    Monster& monster = MonsterAt(0, {5, 0});
    Arrive();
    HeroOf().ThunderToEnemy(500'000, ePassiveEffect::ThunderForward, true, 1, 0.5f, true);
    Step(0.4);
    EXPECT_EQ(Lost(monster), 0);
    Step(0.2);
    // Half of the hero's 1000 attack falls after the delay of half a second. The long step that
    // follows would show a second strike.
    EXPECT_EQ(Lost(monster), 500);
    Step(2.1);
    EXPECT_EQ(Lost(monster), 500);
    Parts().timed.corStartMisile(1'500'000);
    Step(1.7);
    EXPECT_EQ(Lost(monster), 2000);
}

TEST_F(CombatTest, AZoneSlowsWhoStandsInIt) {
    Arrive();
    auto* zone = World::Root()->AddChild("zone")->Add<DebuffZone>();
    zone->SetStatus(Parts().combat, 0.5f, 0.4f, 0.2f);
    Step(1);
    EXPECT_FLOAT_EQ(HeroOf().Crowd().fDecMov, 0.6f);
    // The zone is moved away and not removed, and the slow then gets time to run out.
    zone->object->SetPosition(Vec2{9, 0});
    Step(1.1);
    EXPECT_EQ(HeroOf().Crowd().fDecMov, 0);
}

TEST_F(CombatTest, DevelopersReadWhatNormalAttacksDeal) {
    MonsterAt(0, {1, 0});
    Arrive();
    const auto strike = [] { Dispatch().DamageToEnemyTargets({{}, {4, 4, 4}}, 0, 3, {500}, {}); };
    strike();
    BattleManager::SetTestFunc(true);
    PlayListener::TellAll(&PlayListener::EverySecond);
    strike();
    strike();
    // The two blows after the switch make 1000, shown as 1.0A. With the one struck before it, the
    // label would show 1500.
    EXPECT_EQ(World::Find("txtNormalAttackDpsDam")->Get<Label>()->Text(), "1.0A");
    BattleManager::SetTestFunc(false);
    EXPECT_FALSE(World::Find("txtNormalAttackDpsDam")->Active());
}

TEST_F(CombatTest, AHealOverTimeBeginsAtOnce) {
    Arrive();
    HeroOf().GetDamagePure(500'000);
    Parts().timed.StartHealToFriendly(3, 50'000);
    EXPECT_FLOAT_EQ(HeroOf().GetHpPer(), 0.55f);
    Step(6);
    // One portion of 5 % comes at once and three more follow, so 0.5 becomes 0.5 + 4 * 0.05 = 0.7,
    // and the spare seconds show that no more come.
    EXPECT_FLOAT_EQ(HeroOf().GetHpPer(), 0.7f);
}

TEST_F(CombatTest, TheShadeLiftsWithTheLastSkill) {
    SkillShade& shade = Parts().shade;
    const auto dark = [] {
        Step(0.6);
        return World::Find("srSkillFade")->Get<SpriteView>()->color.a > 0.5f;
    };
    SkillShade::Held first(shade), second(shade);
    first.Release();
    EXPECT_TRUE(dark());
    // Lift ends whatever is still held, here the second hold. When that is released later, it must
    // not count against the third, or the shade would lift too early.
    shade.Lift();
    EXPECT_FALSE(dark());
    SkillShade::Held third(shade);
    second.Release();  // from before
    EXPECT_TRUE(dark());
    third.Release();
    EXPECT_FALSE(dark());
}

}  // namespace
