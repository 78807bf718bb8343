// Whom each operation of one fighter on others reaches, and who is found as a target.

#include <map>
#include <set>

#include "tests/combat/fight_fixture.h"

namespace {

// One verb, and how it is seen on a fighter that stood at `before` with half its health.
struct Verb {
    const char* name;
    void (*act)(const Targets&);
    bool (*felt)(const Fighter&, Vec3 before);
};
constexpr auto Hurt = [](const Fighter& f, Vec3) { return f.HealthFraction() < 0.5f; };
constexpr auto Healed = [](const Fighter& f, Vec3) { return f.HealthFraction() > 0.5f; };
constexpr auto Moved = [](const Fighter& f, Vec3 before) { return f.Position() != before; };
const Verb Push{"Push", [](const Targets& t) { t.Push(4); }, Moved};
const Verb Pull{"Pull", [](const Targets& t) { t.Pull(500'000, {0, 9}); }, Moved};
const Verb Stun{"Stun", [](const Targets& t) { t.Stun(1); },
                [](const Fighter& f, Vec3) { return f.GetCrowdControl().IsStunned(); }};
const Verb Verbs[] = {{"Strike", [](const Targets& t) { t.ApplyHit({7}); }, Hurt},
                      {"Burn", [](const Targets& t) { t.Burn({7}, 3, 0.02f); }, Hurt},
                      {"Expose", [](const Targets& t) { t.AddVulnerability(1, 9); },
                       [](const Fighter& f, Vec3) { return f.GetCrowdControl().VulnerabilityRate() == 9; }},
                      {"Slow", [](const Targets& t) { t.Slow(1, 0.5f); },
                       [](const Fighter& f, Vec3) { return f.GetCrowdControl().SlowFraction() == 0.5f; }},
                      {"Heal", [](const Targets& t) { t.Heal(100); }, Healed},
                      {"HealShare", [](const Targets& t) { t.HealByRate(100'000); }, Healed},
                      Push,
                      Pull,
                      Stun};

class DispatchTest : public FightFixture {
protected:
    using Places = std::set<int>;

    void SetUp() override {
        FightFixture::SetUp();
        for (auto [place, x] : {std::pair{3, 2.f}, {7, 3.f}, {9, 12.f}}) MonsterAt(place, {x, 0});
        Arrive();
    }
    Fighter& At(int place) { return *combat->field.fighters[size_t(place)]; }
    // Returns the places of the fighters that feel it.
    Places Reached(const Verb& verb, const Targets& targets) {
        std::map<int, Vec3> stood;
        for (int i = combat->field.canFight.Next(0); i >= 0; i = combat->field.canFight.Next(i + 1)) {
            At(i).Heal(Million);
            At(i).LoseHealth(500'000);
            stood[i] = At(i).Position();
        }
        verb.act(targets);
        Step(0.05);
        Places reached;
        for (const auto& [place, position] : stood) {
            if (verb.felt(At(place), position)) reached.insert(place);
            At(place).Cure();
            At(place).SetPosition(position.XY());
        }
        return reached;
    }
    static constexpr int Hero = Battlefield::HeroSlot, Opponent = Battlefield::OpponentSlot;
};
const Bounds Home = Battlefield::Box({}, {2, 2}), Here = Battlefield::Box({2.5f, 0}, {2, 2});

TEST_F(DispatchTest, EveryVerbReachesSidesBoxesAndSingleFighters) {
    const TargetSelector& dispatch = combat->targets;
    for (const Verb& verb : Verbs) {
        SCOPED_TRACE(verb.name);
        EXPECT_EQ(Reached(verb, dispatch.Enemies()), (Places{3, 7, 9}));
        EXPECT_EQ(Reached(verb, dispatch.Enemies(Here)), (Places{3, 7}));
        EXPECT_EQ(Reached(verb, dispatch.Enemies(Home)), Places{});
        EXPECT_EQ(Reached(verb, dispatch.Enemies(&At(7))), Places{7});
        EXPECT_EQ(Reached(verb, dispatch.Enemies(hero)), Places{});
        EXPECT_EQ(Reached(verb, dispatch.Enemies(nullptr)), Places{});
        EXPECT_EQ(Reached(verb, dispatch.Enemies().Limit(2)), (Places{3, 7}));
        EXPECT_EQ(Reached(verb, dispatch.Enemies({Battlefield::Box({}, {8, 8}), 3})), Places{7}) << "a ring";
        EXPECT_EQ(Reached(verb, dispatch.Friends(Home)), Places{Hero});
        EXPECT_EQ(Reached(verb, dispatch.EnemiesOf(Side::Enemy, Here)), Places{});
    }
}

TEST_F(DispatchTest, InADuelTheOpponentIsTheWholeEnemySide) {
    Duel({2, 0});
    Arrive();
    for (const Verb& verb : Verbs) {
        SCOPED_TRACE(verb.name);
        EXPECT_EQ(Reached(verb, combat->targets.Enemies()), Places{Opponent});
        EXPECT_EQ(Reached(verb, combat->targets.Enemies(Home)), Places{});
    }
    EXPECT_EQ(combat->targeting.Nearest(Side::Friendly, {}), &combat->opponent);
    EXPECT_EQ(combat->targeting.NearestOther(Side::Friendly, {}, &combat->opponent), nullptr);
}

TEST_F(DispatchTest, EachShotStrikesEverybodyOnce) {
    SlotSet first, second;
    for (int i = 0; i < 50; ++i)
        for (SlotSet* shot : {&first, &second})
            combat->targets.Enemies(Here).ExceptAlreadyHit(*shot).ApplyHit({1});
    EXPECT_EQ(Lost(At(3)), 2);
    EXPECT_EQ(Lost(At(7)), 2);
}

TEST_F(DispatchTest, SomeBattlesStandStill) {
    const Targets enemies = combat->targets.Enemies(Here), friends = combat->targets.Friends();
    combat->SetRules({.enemiesCanBePushed = false});
    EXPECT_EQ(Reached(Push, enemies), Places{});
    EXPECT_EQ(Reached(Pull, enemies), Places{});
    EXPECT_EQ(Reached(Push, friends), Places{Hero});
    EXPECT_EQ(Reached(Stun, enemies), (Places{3, 7}));
    combat->SetRules({.enemiesCanBeStunned = false, .fightersCanBePushed = false});
    EXPECT_EQ(Reached(Push, friends), Places{});
    EXPECT_EQ(Reached(Stun, enemies), Places{});
}

TEST_F(DispatchTest, BuffsReachWhoIsOnTheField) {
    MonsterAt(10, {5, 0});  // still entering
    combat->targets.Enemies().AddBuff(eEffectType::DefBase, 50);
    combat->targets.Enemies(&At(7)).AddBuff(eEffectType::DefBase, 50);
    MonsterAt(20, {5, 0});
    for (const auto& [place, defense] : {std::pair{3, 50}, {7, 100}, {10, 50}, {20, 0}})
        EXPECT_EQ(At(place).Stats().defense, defense) << place;
}

TEST_F(DispatchTest, WhoIsNearest) {
    const Targeting& targets = combat->targeting;
    MonsterAt(5, {-2, 0});
    field->SpawnMonster(8, {.baseStats = Still(), .position = {1, 0}, .asleep = true});
    Arrive();
    EXPECT_EQ(targets.Nearest(Side::Friendly, {}), &At(3)) << "of two the lower place";
    EXPECT_EQ(targets.Farthest(Side::Friendly, {}), &At(9));
    EXPECT_EQ(targets.NearestOther(Side::Friendly, {}, &At(8)), &At(3));
    EXPECT_EQ(targets.NearestOther(Side::Friendly, {}, &At(3)), &At(8));
    EXPECT_EQ(targets.NearestInside(Side::Friendly, {}, Battlefield::Box({12, 0}, {2, 2})), &At(9));
    EXPECT_EQ(targets.Nearest(Side::Enemy, {}), hero);
}

}  // namespace
