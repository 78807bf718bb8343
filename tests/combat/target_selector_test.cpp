// Tests which fighters each operation on targets reaches, and which fighter Targeting finds for an attacker
// of a given side.

#include <map>
#include <set>

#include "tests/combat/fight_fixture.h"

namespace {

// An operation on targets, and whether it has affected a fighter that was at `before` with half its health.
struct Operation {
    const char* name;
    // A plain function pointer, so the lambdas in the table can't capture anything. All that they
    // need comes in as arguments.
    void (*apply)(const Targets&);
    bool (*affected)(const Fighter&, Vec3 before);
};
// Reached leaves each fighter at exactly half his health, so the smallest loss or gain shows.
constexpr auto Hurt = [](const Fighter& f, Vec3) { return f.HealthFraction() < 0.5f; };
constexpr auto Healed = [](const Fighter& f, Vec3) { return f.HealthFraction() > 0.5f; };
constexpr auto Moved = [](const Fighter& f, Vec3 before) { return f.Position() != before; };
// These three have names because the test of the rules uses them one by one. They must be defined
// before Operations, which copies them.
const Operation Push{"Push", [](const Targets& t) { t.Push(4); }, Moved};
// No fighter stands at 0, 9, so whoever is pulled has to move, even the hero at 0, 0.
const Operation Pull{"Pull", [](const Targets& t) { t.Pull(500'000, {0, 9}); }, Moved};
const Operation Stun{"Stun", [](const Targets& t) { t.Stun(1); },
                     [](const Fighter& f, Vec3) { return f.GetCrowdControl().IsStunned(); }};
const Operation Operations[] = {
    {"ApplyHit", [](const Targets& t) { t.ApplyHit({7}); }, Hurt},
    {"Burn", [](const Targets& t) { t.Burn({7}, 3, 0.02f); }, Hurt},
    {"AddVulnerability", [](const Targets& t) { t.AddVulnerability(1, 9); },
     [](const Fighter& f, Vec3) { return f.GetCrowdControl().VulnerabilityRate() == 9; }},
    {"Slow", [](const Targets& t) { t.Slow(1, 0.5f); },
     [](const Fighter& f, Vec3) { return f.GetCrowdControl().SlowFraction() == 0.5f; }},
    {"Heal", [](const Targets& t) { t.Heal(100); }, Healed},
    {"HealByRate", [](const Targets& t) { t.HealByRate(100'000); }, Healed},
    Push,
    Pull,
    Stun};

class TargetSelectorTest : public FightFixture {
protected:
    using Slots = std::set<int>;

    void SetUp() override {
        FightFixture::SetUp();
        // Two monsters are near the hero and one is far away. The gaps between the slots show that
        // results are given as slots and not as positions in a list.
        for (auto [slot, x] : {std::pair{3, 2.f}, {7, 3.f}, {9, 12.f}}) AddMonster(slot, {x, 0});
        Arrive();
    }
    Fighter& FighterAt(int slot) { return *combat->field.fighters[size_t(slot)]; }
    // Returns the slots of the fighters that the operation affects.
    Slots Reached(const Operation& operation, const Targets& targets) {
        // Also remembers who could fight before the operation. Only these are checked and
        // restored.
        std::map<int, Vec3> positions;
        for (int i = combat->field.canFight.Next(0); i >= 0; i = combat->field.canFight.Next(i + 1)) {
            // Healing first makes the loss start from full health, whatever the last operation
            // did.
            FighterAt(i).Heal(Million);
            FighterAt(i).LoseHealth(500'000);
            positions[i] = FighterAt(i).Position();
        }
        operation.apply(targets);
        // Burning and pushes take effect over time, so the field has to run for a moment. It is
        // kept short so that little else can change.
        Step(0.05);
        Slots reached;
        for (const auto& [slot, position] : positions) {
            if (operation.affected(FighterAt(slot), position)) reached.insert(slot);
            // Slows, stuns and moves would otherwise carry over into the next operation and make
            // it seem to have reached these fighters.
            FighterAt(slot).Cure();
            FighterAt(slot).SetPosition(position.XY());
        }
        return reached;
    }
    // In this fixture Hero means the slot and hides the type of that name.
    static constexpr int Hero = Battlefield::HeroSlot, Opponent = Battlefield::OpponentSlot;
};
// The second box holds the monsters at 2 and 3, but neither the hero at 0 nor the monster at 12.
const Bounds AroundHero = Battlefield::Box({}, {2, 2}), AroundMonsters = Battlefield::Box({2.5f, 0}, {2, 2});

TEST_F(TargetSelectorTest, EveryOperationReachesSidesBoxesAndSingleFighters) {
    const TargetSelector& targets = combat->targets;
    for (const Operation& operation : Operations) {
        SCOPED_TRACE(operation.name);
        EXPECT_EQ(Reached(operation, targets.Enemies()), (Slots{3, 7, 9}));
        EXPECT_EQ(Reached(operation, targets.Enemies(AroundMonsters)), (Slots{3, 7}));
        EXPECT_EQ(Reached(operation, targets.Enemies(AroundHero)), Slots{});
        EXPECT_EQ(Reached(operation, targets.Enemies(&FighterAt(7))), Slots{7});
        // The hero isn't his own enemy, so choosing him among the enemies gives no target, just as
        // nullptr does.
        EXPECT_EQ(Reached(operation, targets.Enemies(hero)), Slots{});
        EXPECT_EQ(Reached(operation, targets.Enemies(nullptr)), Slots{});
        // The limit keeps the fighters with the lowest slots.
        EXPECT_EQ(Reached(operation, targets.Enemies().Limit(2)), (Slots{3, 7}));
        // The monster at 2 is too near, the one at 3 is just far enough, and the one at 12 is
        // outside the box.
        EXPECT_EQ(Reached(operation, targets.Enemies({Battlefield::Box({}, {8, 8}), 3})), Slots{7})
            << "at least 3 units from the middle of the box";
        EXPECT_EQ(Reached(operation, targets.Friends(AroundHero)), Slots{Hero});
        // Seen from the enemy side the hero is the enemy, and he isn't in this box.
        EXPECT_EQ(Reached(operation, targets.EnemiesOf(Side::Enemy, AroundMonsters)), Slots{});
    }
}

// The monsters from SetUp no longer count as targets once the duel has started.
TEST_F(TargetSelectorTest, InADuelTheOpponentIsTheWholeEnemySide) {
    StartDuel({2, 0});
    Arrive();
    for (const Operation& operation : Operations) {
        SCOPED_TRACE(operation.name);
        EXPECT_EQ(Reached(operation, combat->targets.Enemies()), Slots{Opponent});
        EXPECT_EQ(Reached(operation, combat->targets.Enemies(AroundHero)), Slots{});
    }
    EXPECT_EQ(combat->targeting.Nearest(Side::Friendly, {}), &combat->opponent);
    // Without the opponent nobody is left on his side.
    EXPECT_EQ(combat->targeting.NearestOther(Side::Friendly, {}, &combat->opponent), nullptr);
}

TEST_F(TargetSelectorTest, EachShotStrikesEverybodyOnce) {
    // Each set remembers whom its shot has struck. In 50 rounds each of the two shots hits a
    // monster once with an attack of 1, so it loses 2 and not 100.
    SlotSet first, second;
    for (int i = 0; i < 50; ++i)
        for (SlotSet* shot : {&first, &second})
            combat->targets.Enemies(AroundMonsters).ExceptAlreadyHit(*shot).ApplyHit({1});
    EXPECT_EQ(LostHealth(FighterAt(3)), 2);
    EXPECT_EQ(LostHealth(FighterAt(7)), 2);
}

TEST_F(TargetSelectorTest, RulesForbidPushesAndStuns) {
    // Both are chosen before the rules change, so the rules have to be checked when an operation
    // is applied.
    const Targets enemies = combat->targets.Enemies(AroundMonsters), friends = combat->targets.Friends();
    // The ban on pushes covers pulls too, but only for enemies; stuns still work.
    combat->SetRules({.enemiesCanBePushed = false});
    EXPECT_EQ(Reached(Push, enemies), Slots{});
    EXPECT_EQ(Reached(Pull, enemies), Slots{});
    EXPECT_EQ(Reached(Push, friends), Slots{Hero});
    EXPECT_EQ(Reached(Stun, enemies), (Slots{3, 7}));
    // This ban on pushes holds for both sides, so now the hero stays where he is as well.
    combat->SetRules({.enemiesCanBeStunned = false, .fightersCanBePushed = false});
    EXPECT_EQ(Reached(Push, friends), Slots{});
    EXPECT_EQ(Reached(Stun, enemies), Slots{});
}

TEST_F(TargetSelectorTest, BuffsReachFightersOnTheField) {
    AddMonster(10, {5, 0});  // It is still entering.
    combat->targets.Enemies().AddBuff(eEffectType::DefBase, 50);
    // The monster in slot 7 gets the buff a second time, and the two add up to 100.
    combat->targets.Enemies(&FighterAt(7)).AddBuff(eEffectType::DefBase, 50);
    // Comes after the buffs and gets none of them: they go to those who are there at the moment,
    // not to the whole side for good.
    AddMonster(20, {5, 0});
    for (const auto& [slot, defense] : {std::pair{3, 50}, {7, 100}, {10, 50}, {20, 0}})
        EXPECT_EQ(FighterAt(slot).Stats().defense, defense) << slot;
}

TEST_F(TargetSelectorTest, FindsNearestAndFarthestFighter) {
    const Targeting& targets = combat->targeting;
    // As far from 0, 0 as the monster in slot 3, but on the other side.
    AddMonster(5, {-2, 0});
    // Nearer than all others, yet Nearest passes over it because it sleeps.
    field->SpawnMonster(8, {.baseStats = IdleStats(), .position = {1, 0}, .asleep = true});
    Arrive();
    EXPECT_EQ(targets.Nearest(Side::Friendly, {}), &FighterAt(3))
        << "of two equally near ones the lower slot";
    EXPECT_EQ(targets.Farthest(Side::Friendly, {}), &FighterAt(9));
    // NearestOther also finds sleeping fighters, such as the monster in slot 8.
    EXPECT_EQ(targets.NearestOther(Side::Friendly, {}, &FighterAt(8)), &FighterAt(3));
    // With slot 3 left out, the sleeping monster at a distance of 1 comes before the one in slot 5
    // at 2.
    EXPECT_EQ(targets.NearestOther(Side::Friendly, {}, &FighterAt(3)), &FighterAt(8));
    EXPECT_EQ(targets.NearestInside(Side::Friendly, {}, Battlefield::Box({12, 0}, {2, 2})), &FighterAt(9));
    EXPECT_EQ(targets.Nearest(Side::Enemy, {}), hero);
}

}  // namespace
