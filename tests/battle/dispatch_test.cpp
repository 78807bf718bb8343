// Whom each operation of one fighter on others reaches.

#include <functional>
#include <map>
#include <set>

#include "tests/battle/combat_fixture.h"

namespace {

// Runs the same set of operations, such as damage, slows, pushes, stuns and heals, against slots,
// boxes and whole sides, and checks who was reached. The table of kinds pairs each operation's
// friendly and enemy form with a test that sees its effect on a fighter. Reached brings the
// fighters on the field to the same state, runs one operation, asks that test about each of them
// and puts them back, so the kinds can follow one another in a single battle. The tests compare
// the places it returns with the expected ones.
constexpr int Mark = 5;

// One kind of operation, for both sides, and how it is seen on a fighter that stood at `before` with half its
// health.
struct Kind {
    const char* name;
    void (*friendly)(CombatDispatch&, const Reach&);
    void (*enemy)(CombatDispatch&, const Reach&);
    // Gets the position from before the operation, which the push needs to see that somebody
    // moved. The other kinds look at health or crowd control alone.
    bool (*felt)(const Fighter&, Vec3 before);
    bool counts = true;  // passes over those with its mark
};
// The order matters, as tests take the push, the stun and the heal by their index: 4, 5 and the
// last. A new kind belongs before the heal and after the stun, or those indexes must change too.
// The friendly heal ignores its reach and heals the whole side.
const Kind kinds[] = {
    {"Damage", [](CombatDispatch& d, const Reach& r) { d.DamageToFriendly(r, {7}, Mark); },
     [](CombatDispatch& d, const Reach& r) { d.DamageToEnemy(r, {7}, {}, Mark); },
     [](const Fighter& f, Vec3) { return f.GetHpPer() < 0.5f; }},
    {"IncHitDmg", [](CombatDispatch& d, const Reach& r) { d.IncHitDmgToFriendly(r, 1, 9, Mark); },
     [](CombatDispatch& d, const Reach& r) { d.IncHitDmgToEnemy(r, 1, 9, Mark); },
     [](const Fighter& f, Vec3) { return f.Crowd().iIncHitDmg == 9; }},
    {"DecMov", [](CombatDispatch& d, const Reach& r) { d.DecMovToFriendly(r, 1, 0.5f, Mark); },
     [](CombatDispatch& d, const Reach& r) { d.DecMovToEnemy(r, 1, 0.5f, Mark); },
     [](const Fighter& f, Vec3) { return f.Crowd().fDecMov == 0.5f; }},
    {"DamageSec", [](CombatDispatch& d, const Reach& r) { d.DamageSecToFriendly(r, 3, {7}, 1, Mark); },
     [](CombatDispatch& d, const Reach& r) { d.DamageSecToEnemy(r, 3, {7}, 1, Mark); },
     [](const Fighter& f, Vec3) { return f.Crowd().damageSecs[0].time > 0; }},
    {"Push", [](CombatDispatch& d, const Reach& r) { d.PushToFriendly(r, 4, Mark); },
     [](CombatDispatch& d, const Reach& r) { d.PushToEnemy(r, 4, Mark); },
     [](const Fighter& f, Vec3 before) { return f.GetPos() != before; }},
    {"Stun", [](CombatDispatch& d, const Reach& r) { d.StunToFriendly(r, 1); },
     [](CombatDispatch& d, const Reach& r) { d.StunToEnemy(r, 1); },
     [](const Fighter& f, Vec3) { return f.Crowd().bStun; }, false},
    {"Heal", [](CombatDispatch& d, const Reach&) { d.HealToFriendlyPer(100'000); },
     [](CombatDispatch& d, const Reach& r) { d.HealToEnemyPer(r, 100'000); },
     [](const Fighter& f, Vec3) { return f.GetHpPer() > 0.5f; }, false},
};

class DispatchTest : public CombatFixture {
protected:
    using Places = std::set<int>;

    // Slots 3 and 7 stand within the box `here`, while slot 9 at x = 12 is outside it, so a box
    // and a whole side give different answers.
    void SetUp() override {
        CombatFixture::SetUp();
        for (auto [slot, x] : {std::pair{3, 2.f}, {7, 3.f}, {9, 12.f}}) MonsterAt(slot, {x, 0});
        Arrive();
    }
    // Turns the field into a duel. The monsters are cleared first, and the opponent comes in at x
    // = 2, which is inside `here`.
    static void Duel() {
        Parts().monsters.Clear();
        Parts().combat.field.battleType = eBattleType::Pvp;
        Fighter& opponent = Dispatch().HeroOf(false);
        opponent.SetStatus(Status(0, 1'000'000), false, false, 1);
        opponent.Summon({2, 0, 0}, false);
        Arrive();
    }
    // Who feels it, of all that stand there unhurt by the last one.
    static Places Reached(const Kind& kind, const std::function<void()>& act) {
        const Battlefield& field = Parts().combat.field;
        std::map<int, Vec3> stood;
        // Next gives the first able place from the given one on, and a negative number after the
        // last, so the loop also takes in the hero.
        for (int i = field.able.Next(0); i >= 0; i = field.able.Next(i + 1)) {
            Fighter& fighter = *field.fighters[size_t(i)];
            // Old slows and stuns have to go before the operation, or they would be taken for its
            // effect.
            fighter.ResetDebuff();
            fighter.SetStatus(Status(0, 1'000'000), false, false, 1);
            // At half health both directions show: damage brings the fraction below 0.5 and a heal
            // above it. At full health a heal would leave no trace.
            fighter.GetDamagePure(500'000);
            stood[i] = fighter.GetPos();
        }
        act();
        // A push shows as a change of position once the fighters have moved, so their motion is
        // run for 3 * 0.02 seconds. The rest of the battle stands still meanwhile.
        for (int i = 0; i < 3; ++i)
            for (const auto& [place, position] : stood) field.fighters[size_t(place)]->StepMotion(0.02f);
        Places reached;
        for (const auto& [place, position] : stood)
            if (kind.felt(*field.fighters[size_t(place)], position)) reached.insert(place);
        // Those who were pushed go back to where they stood, or they could be outside the box when
        // the next kind is tried.
        for (const auto& [place, position] : stood) {
            field.fighters[size_t(place)]->ResetDebuff();
            field.fighters[size_t(place)]->MoveHome(position);
        }
        return reached;
    }
    static constexpr int Hero = Battlefield::Hero, EnemyHero = Battlefield::EnemyHero;
};
// The first box holds slots 3 and 7, or the opponent in a duel, but not the hero at the origin.
// The second holds nobody.
const Bounds here{{2.5f, 0, 0}, {2, 2, 2}}, elsewhere{{-9, 0, 0}, {2, 2, 2}};

TEST_F(DispatchTest, EveryKindReachesSlotsBoxesAndSides) {
    CombatDispatch& dispatch = Dispatch();
    auto& marks = Parts().combat.field.marks;
    for (const Kind& kind : kinds) {
        SCOPED_TRACE(kind.name);
        const auto enemies = [&](const Reach& reach) {
            // Operations that count leave their mark on those they reach, and they share one mark
            // here. Without clearing, the second call would pass over the monsters of the first.
            marks.fill(0);
            return Reached(kind, [&] { kind.enemy(dispatch, reach); });
        };
        EXPECT_EQ(enemies(Reach::All()), (Places{3, 7, 9}));
        EXPECT_EQ(enemies(here), (Places{3, 7}));
        EXPECT_EQ(enemies(elsewhere), Places{});
        EXPECT_EQ(enemies(7), Places{7});
        // An empty slot, a negative one, an empty one among the bosses and one far beyond the last
        // reach nobody and do no harm.
        for (int nobody : {4, -1, 222, 500}) EXPECT_EQ(enemies(nobody), Places{});

        // Slot 7 looks as if this operation had already reached it. The next call goes to Reached
        // directly, because `enemies` would wipe the mark again.
        marks[7] = Mark;
        const Places left = kind.counts ? Places{3} : Places{3, 7};
        EXPECT_EQ(Reached(kind, [&] { kind.enemy(dispatch, here); }), left);
        EXPECT_EQ(Reached(kind, [&] { kind.friendly(dispatch, Reach::All()); }), Places{Hero});
    }
}

TEST_F(DispatchTest, FriendlyBoxesHoldTheHeroOrNobody) {
    const Bounds home{{}, {2, 2, 2}};
    for (const Kind& kind : kinds) {
        if (std::string_view(kind.name) == "Heal") continue;  // has its own box form
        SCOPED_TRACE(kind.name);
        EXPECT_EQ(Reached(kind, [&] { kind.friendly(Dispatch(), home); }), Places{Hero});
        EXPECT_EQ(Reached(kind, [&] { kind.friendly(Dispatch(), here); }), Places{});
    }
    // The heal is the last of the table. Its box form is called directly, and the table's entry
    // serves to see the effect.
    const Kind& heal = kinds[std::size(kinds) - 1];
    EXPECT_EQ(Reached(heal, [&] { Dispatch().HealToFriendlyPer(home, 1000); }), Places{Hero});
    EXPECT_EQ(Reached(heal, [&] { Dispatch().HealToFriendlyPer(here, 1000); }), Places{});
}

TEST_F(DispatchTest, InADuelTheOpponentIsTheWholeEnemySide) {
    Duel();
    for (const Kind& kind : kinds) {
        SCOPED_TRACE(kind.name);
        const auto enemies = [&](const Reach& reach) {
            // The marks aren't cleared between these calls, although they share one number, and
            // still the opponent is expected each time.
            return Reached(kind, [&] { kind.enemy(Dispatch(), reach); });
        };
        EXPECT_EQ(enemies(Reach::All()), Places{EnemyHero});
        EXPECT_EQ(enemies(7), Places{EnemyHero}) << "whatever the slot";
        EXPECT_EQ(enemies(here), Places{EnemyHero});
        EXPECT_EQ(enemies(elsewhere), Places{});
    }
    EXPECT_TRUE(Dispatch().DamageToEnemyTarget(here, {1}));
    EXPECT_FALSE(Dispatch().DamageToEnemyTarget(elsewhere, {1}));

    const BattleTargets& targets = Parts().combat.targets;
    // In a duel the opponent has index 0 among the enemies. With 0 left out nobody remains, which
    // gives -1, and lists are filled up with -1 to the length asked for.
    EXPECT_EQ(targets.GetTargetIndex(true), 0);
    EXPECT_EQ(targets.GetTargetIndexExcept(true, 0), -1);
    EXPECT_EQ(targets.GetEnemyIndexes(2, 7), (std::vector{0, -1}));
    EXPECT_EQ(targets.GetTarget(true, 7), &Dispatch().HeroOf(false));
}

TEST_F(DispatchTest, SomeBattlesStandStill) {
    Battlefield& field = Parts().combat.field;
    const Kind &push = kinds[4], &stun = kinds[5];
    field.letsPush = false;
    EXPECT_EQ(Reached(push, [&] { Dispatch().PushToEnemyAll(4); }), Places{});
    // A pull moves fighters just as a push does, so the push's test sees it too, and letsPush
    // forbids both.
    EXPECT_EQ(Reached(push, [&] { Dispatch().PullToEnemy(here, 500'000, {}); }), Places{});
    EXPECT_EQ(Reached(stun, [&] { Dispatch().StunToEnemyAll(1); }), (Places{3, 7, 9}));
    field.letsPush = true;
    field.letsStun = false;
    // Now the two are the other way round: the pull reaches those in the box again and the stun
    // nobody, so neither switch affects the other's operation.
    EXPECT_EQ(Reached(push, [&] { Dispatch().PullToEnemy(here, 500'000, {}); }), (Places{3, 7}));
    EXPECT_EQ(Reached(stun, [&] { Dispatch().StunToEnemyAll(1); }), Places{});
}

TEST_F(DispatchTest, OneOfABoxAndBuffsOfTheField) {
    EXPECT_TRUE(Dispatch().DamageToEnemyTarget(here, {10}));
    // Both monsters are in the box, but this operation takes a single target, so slot 7 keeps its
    // health.
    EXPECT_EQ(Lost(Parts().monsters.At(3)), 10);
    EXPECT_EQ(Lost(Parts().monsters.At(7)), 0);

    Dispatch().BuffToEnemyAll(eEffectType::DefBase, 50);
    Dispatch().BuffToEnemy(7, eEffectType::DefBase, 50);
    MonsterAt(20, {5, 0});
    EXPECT_EQ(Parts().monsters.At(3).CalcStats.biDef, 50);
    // The buff for the whole side and the one for the slot add up: 50 + 50.
    EXPECT_EQ(Parts().monsters.At(7).CalcStats.biDef, 100);
    EXPECT_EQ(Parts().monsters.At(20).CalcStats.biDef, 0) << "who comes later comes without";
    Dispatch().ResetBuffToEnemyAll();
    Dispatch().BuffToEnemy(7, eEffectType::DefBase, 10);
    // The reset took the earlier 100 away, or this would be 110.
    EXPECT_EQ(Parts().monsters.At(7).CalcStats.biDef, 10);
}

TEST_F(DispatchTest, TargetsFartherAndFarther) {
    const BattleTargets& targets = Parts().combat.targets;
    // The list begins with the given slot and goes on with growing distance. Three monsters can't
    // fill four entries, so the last is -1.
    EXPECT_EQ(targets.GetEnemyIndexes(4, 3), (std::vector{3, 7, 9, -1}));
    EXPECT_EQ(targets.GetEnemyIndexes(1, 9), std::vector{9});
    EXPECT_EQ(targets.GetFriendlyIndexes(2, 9), (std::vector{0, -1}));
    // An entry of -1 keeps its place in the list and gives a default position, so positions and
    // indexes still match.
    EXPECT_EQ(targets.GetEnemyPoses({9, -1}), (std::vector<Vec3>{{12, 0, 0}, {}}));
    EXPECT_EQ(targets.GetTargetIndexExcept(true, 3), 7);
    // A slot that doesn't exist gives the hero's object instead of null.
    EXPECT_EQ(targets.GetTrfTarget(true, 500), Parts().qzChar.object);
    // Angles count from straight up and against the clock: left is 90, down 180 and right 270.
    // Straight up gives 360 and not 0.
    for (const auto& [to, degrees] :
         {std::pair{Vec3{0, 1}, 360.f}, {{1, 0}, 270}, {{0, -1}, 180}, {{-1, 0}, 90}})
        EXPECT_FLOAT_EQ(BattleTargets::GetEulerZ({}, to), degrees);
}

}  // namespace
