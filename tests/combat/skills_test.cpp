// The game's own skills on the field: what each does, when heroes use them, and that a stopped one leaves
// nothing behind.

#include "combat/skills/skill_pool.h"
#include "data/records/goods.h"
#include "data/records/pvp.h"
#include "engine/draw/particles.h"
#include "engine/draw/renderer.h"
#include "engine/skeleton/skeleton_view.h"
#include "store/derived/stat_totals.h"
#include "store/families/potions.h"
#include "tests/combat/fight_fixture.h"
#include "tests/engine/scene/allocations.h"

namespace {

constexpr int Active = GoodsType::ActiveSkill, SkillCount = 24;
// The ids of some skills.
constexpr int PowerShot = 1, Whirlwind = 4, FrostBurst = 5, BulletStorm = 6, LightningBolts = 7,
              IceSpears = 8, Jelly = 10, BouncingSparks = 16, Sunbeam = 17, TimeRift = 23, GrandFinale = 24;
// A skill's damage is given in millionths of the attack. With this attack, that is also its damage in points.
constexpr int64_t Attack = Million;

// What a skill's awakened effects promise: how many more times it hits a single enemy with none, the first
// and both of them, and which effect makes its hits 30 % stronger or critical; 3 means none. The skills are
// in the order of their ids.
struct Promise {
    // The index is the number of awakened effects at work, 0 to 2. BulletStorm's {0, 2, 5} means 2
    // hits more with the first effect and 5 more, not 7, with both.
    std::array<int, 3> moreHits{};
    // The tests compare these with a number of effects that goes up to 2, so 3 is never reached.
    // LightningBolts has 1 and 2: its hits are 1.3 times as strong with one effect and 1.3 * 2 =
    // 2.6 times with both.
    int strongerFrom = 3, criticalFrom = 3;
};
// The skill with a given id is at id - 1. A new skill needs its entry here and a higher
// SkillCount, or the first assertion on the size of the game's table fails.
constexpr Promise Promises[SkillCount] = {
    {{0, 0, 1}}, {{0, 1, 2}}, {{0, 0, 2}},    {{}, 2},      {},         {{0, 2, 5}},
    {{}, 1, 2},  {{}, 1},     {{0, 0, 2}},    {{0, 4, 20}}, {},         {{0, 0, 1}, 1},
    {},          {{}, 2},     {{}, 1, 2},     {{}, 2},      {{}, 1, 2}, {{0, 0, 2}},
    {{0, 0, 2}}, {{}, 2},     {{0, 0, 2}, 1}, {},           {},         {{0, 0, 3}, 1}};

// Returns how often a skill hits a single enemy without an awakened effect.
int HitsOf(int id) {
    return DataHandler::GetSkillActive(id)->hits;
}

// Most tests cast through slot 0 of the hero's first set, let the field run for a fixed time and
// then read the damage meter or the health that the monsters lost.
class SkillsTest : public FightFixture {
protected:
    // The base class goes first, because combat and hero are used right after it. The meter must
    // be on, since it ignores hits while it is off. The hero gets no critical rate here, so that
    // his double critical damage shows only in hits that an awakened effect makes critical.
    void SetUp() override {
        FightFixture::SetUp();
        skills = &combat->skills;
        combat->meter.enabled = true;
        combat->numbers.enabled = false;
        hero->SetStatus({.attack = Attack, .health = Million, .criticalDamage = 2 * Million, .range = 20});
        Arrive();
    }
    static BaseStats Dummy() { return IdleStats(0, BigInt::PowerOfTen(15)); }
    // Writes to the store, not to the slots, so it replaces the level and the awakening that the
    // skill had. Tests that call it for a skill in use rely on the slots following the store.
    static void GiveSkill(int id, int level, int awakening) {
        constexpr bool isOwned = true;
        cSkill skill(id, isOwned);
        skill.level = level;
        skill.awakenLevel = awakening;
        DataHandler::SetSkillState(Active, skill);
    }
    // Fills every active slot of set 0 and not just the given ones: the rest get -1, which empties
    // them. So nothing from an earlier call stays equipped and joins in when skills are used
    // automatically.
    static void Equip(std::vector<int> ids) {
        ids.resize(Skills::ActiveSlotsPerSet, -1);
        for (size_t slot = 0; slot < ids.size(); ++slot) DataHandler::FillSkillSlot(0, int(slot), ids[slot]);
    }
    // Returns as soon as the cast has begun, not when its hits are over, so callers step on for as
    // long as the skill needs. It returns nothing because ASSERT_TRUE can only be used in void
    // functions.
    void CastNow(int id) {
        Equip({id});
        // A newly filled slot begins with its full cooldown. Without the reset the tap would have
        // to wait for it, longer than the one second allowed below.
        skills->SlotsOf(Side::Friendly).ResetCooldowns();
        skills->Tap(0);
        // Events add up over the whole test, so the cast shows as an increase. The count is taken
        // after the tap, which works because a tap only requests the cast and a later step begins
        // it.
        const int casts = field->events.skillCasts;
        ASSERT_TRUE(Until(1, [&] { return field->events.skillCasts > casts; })) << id;
    }
    // The meter has no record of a skill that it doesn't know, which counts as no use here.
    int Uses(int id) const { return combat->meter.Find(id) ? combat->meter.Find(id)->uses : 0; }
    const SkillSlots::Slot& Slot(size_t slot) const { return skills->SlotsOf(Side::Friendly)[slot]; }
    // Adds the particles that are playing to the skeletons below the skills' object. Particles
    // that have stopped are left out, so 0 means that nothing moves there any more, even if their
    // objects still exist. It is static so that lambdas without a capture can call it.
    static int VisibleEffects() {
        Object* parent = World::Find("strikes/skills");
        return int(std::ranges::count_if(parent->GetAll<Particles>(), &Particles::IsPlaying) +
                   std::ssize(parent->GetAll<SkeletonView>(false)));
    }
    static bool IsDark() { return World::Find("shade")->Get<SpriteView>()->color.a > 0; }

    // Points into combat, which owns it. SetUp sets it anew for each test.
    Skills* skills = nullptr;
};

// The jelly that skill 10 summons walks to its enemy, so the number of its hits varies. The bonus to skill
// damage doesn't count for it.
TEST_F(SkillsTest, EachHitsAsItsRowAndDescriptionPromise) {
    // Promises is indexed with the ids up to SkillCount, so the test ends here if the game has
    // another number of skills.
    ASSERT_EQ(DataHandler::GetSkillActives().Size(), SkillCount);
    // A level above 1 makes the increase per level count: at level 3 the damage is atkValue + 2 *
    // atkValueInc.
    constexpr int level = 3;
    constexpr int awakeningLevels[] = {1, 4, 9};  // Levels 4 and 9 unlock an awakened effect each.
    // One place for each round: to the right, to the left, and almost straight below the hero,
    // where an effect that flies only sideways would miss.
    constexpr Vec2 positions[] = {{2, 0}, {-2, 1}, {0.5f, -2}};
    for (int awakenings = 0; awakenings < 3; ++awakenings) {
        // Each round uses slot 0 again, since the promised numbers of hits are for a single enemy.
        AddMonster(0, positions[awakenings], Dummy());
        Arrive();
        hero->Steer({positions[awakenings].x, 0});  // Turns him to the monster. He can't walk.
        for (int id = 1; id <= SkillCount; ++id) {
            SCOPED_TRACE(testing::Message() << "skill " << id << ", awakenings: " << awakenings);
            const Promise& promise = Promises[id - 1];
            GiveSkill(id, level, awakeningLevels[awakenings]);
            // Without this, the hits of the earlier rounds would be added to those of this cast.
            combat->meter.Reset();
            CastNow(id);
            // Long enough for the last hit of a series or a lasting area. A summoned jelly needs
            // more time, because it first has to arrive and then stays for 9 seconds.
            Step(id == Jelly ? 14 : 10.5);

            const dSkillActive& row = *DataHandler::GetSkillActive(id);
            const double printed = double(row.atkValue + (level - 1) * row.atkValueInc);
            EXPECT_EQ(double(DataHandler::GetActiveInfo(id).damage), printed);
            // Effects are in millionths: a total of 1'200'000 gives a factor of 1.2.
            const double skillDamageFactor =
                id == Jelly ? 1 : double(StatTotals::Instance.Total(eEffectType::SkillDamage)) / 1e6;
            const double hit = printed * skillDamageFactor * (awakenings >= promise.strongerFrom ? 1.3 : 1) *
                               (awakenings >= promise.criticalFrom ? 2 : 1);
            const SkillTotals& record = *combat->meter.Find(id);
            const int hits = HitsOf(id) + promise.moreHits[size_t(awakenings)];
            // Only the jelly may deviate, by an eighth rounded down: with 20 expected hits, 18 to
            // 22 pass. For the others the number must be exact.
            EXPECT_NEAR(record.hits, hits, id == Jelly ? hits / 8 : 0);
            // Compares the average damage of a hit. The maximum avoids a division by zero when
            // nothing was hit; the average is then 0 and the check fails. The tolerance is
            // relative, as the damage differs a lot between skills.
            EXPECT_NEAR(record.totalDamage.ToFloat() / float(std::max(record.hits, 1)), hit, hit * 1e-5);
        }
    }
}

// No skill is cast here, so the numbers have to come from the tables alone. A description can be
// opened before its skill was ever used.
TEST_F(SkillsTest, DescriptionsHaveTheirNumbersBeforeAnyCast) {
    for (const int series : {3, 6, 7, 8, 11, 12, 15, 16, 19, 22, 24})
        EXPECT_EQ(DataHandler::GetActiveInfo(series).count, HitsOf(series)) << series;
    // These skills hit at intervals while their area lasts, so their hits follow from the two
    // times: an area of 3 seconds with an interval of 0.5 would have to hit 6 times.
    for (const int pulse : {4, 9, 20, 21, 23}) {
        const ActiveSkillInfo& info = DataHandler::GetActiveInfo(pulse);
        EXPECT_FLOAT_EQ(info.areaSeconds / info.interval, float(HitsOf(pulse))) << pulse;
    }
    EXPECT_GT(DataHandler::GetActiveInfo(Jelly).summonSeconds, 0);
    // In millionths, so 30 %. FrostSkillsSlowAndAwakeningsWidenAndHastenThem finds the same 0.3 on
    // a monster.
    EXPECT_EQ(DataHandler::GetActiveInfo(FrostBurst).debuff, 300'000);
    EXPECT_EQ(DataHandler::GetActiveInfo(FrostBurst).debuffSeconds, 3);
}

// The hero stands at 0, 0, and every point in the cases is farther from him than 3, so the monster
// in slot 0 stays the nearest. The others are struck only if the area around the aim covers them.
// Skill 1, for example, reaches far along its line, to 12, 0.5, but misses 6, 1.5, which is nearer
// but beside it.
TEST_F(SkillsTest, SkillsHitOnlyInsideTheirAreas) {
    struct Case {
        int id;
        Vec2 inside, outside;  // Points that it hits and doesn't hit when the target is at 3, 0.
    };
    for (const auto [id, inside, outside] :
         {Case{1, {12, 0.5f}, {6, 1.5f}}, Case{2, {5, 1.5f}, {6, 0}}, Case{5, {-4, 3}, {-5, 0}},
          Case{13, {9, 2.5f}, {9, 3.5f}}, Case{14, {6, 2.5f}, {7, 0}}, Case{16, {6, 0}, {10, 0}},
          Case{17, {-7, 1}, {5, 2}}, Case{19, {7, 3.5f}, {8, 0}}, Case{20, {6, 3}, {8, 0}},
          Case{21, {10, 4}, {-3.5f, 0}}, Case{22, {8, 4}, {9, 0}}, Case{23, {-3, 3}, {-5, 0}},
          Case{24, {-5, 4}, {7, 0}}}) {
        AddMonster(0, {3, 0}, Dummy());
        const Monster &monsterInside = AddMonster(1, inside, Dummy()),
                      &monsterOutside = AddMonster(2, outside, Dummy());
        Arrive();
        CastNow(id);
        // The outer monster has to stay unhurt for the skill's whole duration, not just at the
        // first hit.
        Step(10.5);
        EXPECT_GT(LostHealth(monsterInside), 0) << id;
        EXPECT_EQ(LostHealth(monsterOutside), 0) << id;
    }
}

// Unlike in the other tests the hero can walk here, so his own choice of a place to fight from
// decides whether a skill reaches the boss.
TEST_F(SkillsTest, EachReachesABossFromWhereTheHeroFightsIt) {
    BaseStats fighter = AttackerStats(1);
    fighter.moveSpeed = Million;
    hero->SetStatus(fighter);
    Monster& boss = AddMonster(BossSlot.first, {9, 0}, Dummy());
    for (int id = 1; id <= SkillCount; ++id) {
        // Even ids put the boss on the right and odd ones on the left, at heights from -2 to 2.
        // Skill 4 finds it at 12, 2 and skill 7 at -12, 0. The hero has to cross the field and
        // turn for each skill.
        boss.SetPosition({id % 2 == 0 ? 12.f : -12.f, float(id % 5 - 2)});
        combat->meter.Reset();
        // The cast must not begin before he has arrived and attacks, or the test would measure his
        // walk and not his place in the fight.
        ASSERT_TRUE(Until(5, [this] { return hero->GetActivity() == Activity::Attack; }));
        CastNow(id);
        Step(4);
        EXPECT_GT(combat->meter.Find(id)->hits, 0) << id;
        // Ends areas and summons that last longer than the 4 seconds, so that they don't run on
        // into the next skill's turn.
        skills->StopAll();
    }
}

TEST_F(SkillsTest, FrostSkillsSlowAndAwakeningsWidenAndHastenThem) {
    const Monster &aimed = AddMonster(0, {3, 0}, Dummy()), &behind = AddMonster(1, {5, 0}, Dummy());
    Arrive();
    CastNow(IceSpears);
    Step(1);
    EXPECT_EQ(aimed.GetCrowdControl().SlowFraction(), 0.25f);
    EXPECT_EQ(behind.GetCrowdControl().SlowFraction(), 0)
        << "the spears slow only their target, though they fly on";

    // Awakening 9 unlocks both effects: the wider ring, which reaches the monster at 5, 0, and the
    // shorter cooldown.
    GiveSkill(FrostBurst, 1, 9);
    CastNow(FrostBurst);
    Step(0.5);
    EXPECT_FLOAT_EQ(behind.GetCrowdControl().SlowFraction(), 0.3f) << "only the wider ring reaches it";
    // The cooldown of 9 loses 1 for the hit and 0.5 for the time since the cast, which leaves 7.5.
    // If each of the two monsters took off a second, it would be 6.5, far outside the tolerance.
    EXPECT_NEAR(Slot(0).remaining, 9 - 1 - 0.5, 0.15)
        << "the hit takes a second off the cooldown of 9, however many monsters it struck";
}

TEST_F(SkillsTest, ASeriesGoesOnWhenItsTargetFalls) {
    // The first two skills lose the one hit that was meant for the fallen target, so 3 of 4 and 9
    // of 10 remain. The sparks must still land 16 hits on the two others.
    const struct {
        int skill, hits;  // The hits on the others, when the first target falls before it is hit.
    } cases[] = {{LightningBolts, 4 - 1}, {BulletStorm, 10 - 1}, {BouncingSparks, 8 * 2}};
    for (const auto& [skill, hits] : cases) {
        Monster& first = AddMonster(0, {3, 0}, Dummy());
        const Monster &next = AddMonster(1, {-6, 0}, Dummy()), &last = AddMonster(2, {-6, 4}, Dummy());
        Arrive();
        CastNow(skill);
        // Short enough that the series is still running when its target dies.
        Step(0.13);
        first.Die();
        Step(3);
        // Adds up both monsters, since it doesn't matter which of them a hit went to. Their number
        // of hits must be exact.
        EXPECT_EQ(LostHealth(next) + LostHealth(last), hits * DataHandler::GetActiveInfo(skill).damage)
            << "skill " << skill;
    }
}

// The skills are taken through the slots of a night, six at a time: 1 to 6, then 7 to 12 and so
// on. Clearing the slots first makes room for the next six.
TEST_F(SkillsTest, AutomaticUseKeepsUpEvenWithHalfTheCooldown) {
    AddMonster(0, {2, 0}, Dummy());
    combat->SetRules({.startsWithAutoSkills = true, .skillsFromCards = true});
    for (int first = 1; first <= SkillCount; first += int(Skills::NightSlotCount)) {
        skills->GetNightSlots().Clear();
        for (size_t slot = 0; slot < Skills::NightSlotCount; ++slot) {
            skills->AddNightSkill(Active, first + int(slot));
            // In millionths, so this haste halves the cooldown.
            skills->GetNightSlots().AddHaste(slot, 500'000);
        }
        // With a cooldown of 6 seconds a skill comes round every 3.1 seconds. 45 / 3.1 is 14.5,
        // which makes 1 + 14 = 15 uses; the 0.5 below instead of 1 stands for the part of a round
        // that is cut off on average.
        Step(45);
        // A skill is used at once, and then whenever half its cooldown and a tick of 0.1 s are over.
        for (size_t slot = 0; slot < Skills::NightSlotCount; ++slot)
            EXPECT_NEAR(Slot(slot).uses, 0.5 + 45 / (Slot(slot).cooldown / 2 + 0.1), 1) << Slot(slot).id;
    }
}

TEST_F(SkillsTest, ByHandOnlyTheLastTapCountsAndItWaitsForItsRange) {
    Monster& monster = AddMonster(0, {10, 0}, Dummy());
    Equip({PowerShot, Whirlwind, BulletStorm});
    skills->SlotsOf(Side::Friendly).ResetCooldowns();
    Step(2);
    // All three skills are ready and a monster is there, but without a tap and with automatic use
    // off nothing is cast.
    EXPECT_EQ(field->events.skillCasts, 0);
    EXPECT_FALSE(skills->Tap(3));  // The slot is empty.
    skills->Tap(0);
    skills->Tap(1);
    Step(1);
    // The second tap has replaced the first, so PowerShot isn't cast, and Whirlwind waits because
    // the monster is too far away for it.
    EXPECT_EQ(field->events.skillCasts, 0);
    monster.SetPosition({3, 0});
    Step(1);
    // The tap was kept while it waited, and Whirlwind is cast without another one once the monster
    // is near. PowerShot's replaced tap doesn't come back.
    EXPECT_EQ(std::tuple(Uses(PowerShot), Uses(Whirlwind), Uses(BulletStorm)), std::tuple(0, 1, 0));
    skills->Tap(1);
    Step(1);
    EXPECT_EQ(Uses(Whirlwind), 1) << "it cools down";
    // Now the two skills that were ready all along are used, while Whirlwind is still cooling
    // down.
    skills->ToggleAutomatic();
    Step(0.5);
    EXPECT_EQ(std::tuple(Uses(PowerShot), Uses(Whirlwind), Uses(BulletStorm)), std::tuple(1, 1, 1));
}

// A skill that is put in a slot starts with its full cooldown, so 6 - 2 = 4 seconds remain after
// the first step. The tolerance of 0.11 covers one tick of 0.1 seconds.
TEST_F(SkillsTest, SlotsFollowTheStore) {
    Equip({1, 2});
    Step(2);
    EXPECT_NEAR(Slot(0).remaining, 4, 0.11);  // Its cooldown is 6 seconds.
    GiveSkill(1, 5, 1);
    EXPECT_NEAR(Slot(0).remaining, 4, 0.11) << "a new level doesn't restart the cooldown";
    DataHandler::FillSkillSlot(1, 0, 1);
    DataHandler::FillSkillSlot(1, 1, 2);
    EXPECT_NEAR(Slot(0).remaining, 4, 0.11) << "nor does a change of a set that isn't in use";
    // The second set has the same skill in the same slot, and still its cooldown starts again. No
    // time passes before the check, so the value is exact.
    DataHandler::EquipSkillPreset(1);
    EXPECT_EQ(Slot(0).remaining, 6);
}

TEST_F(SkillsTest, OtherBattlesDontChangeTheAutomaticSwitchOfTheStages) {
    // Automatic use is off at first. The first round switches it on in the stages, the second off
    // again, so both settings are tested as the one to be kept.
    for (const bool automatic : {true, false}) {
        combat->SetRules({.canChangeSkillSettings = true});
        skills->ToggleAutomatic();
        combat->SetRules({});
        // This battle has begun with the setting of the stages and now reverses it for itself. The
        // setting then outlives the next SetRules, but not the return to the stages.
        skills->ToggleAutomatic();
        combat->SetRules({});
        EXPECT_EQ(skills->IsAutomatic(), !automatic)
            << "a dungeon's next level keeps what was selected in the previous one";
        combat->SetRules({.duel = true, .startsWithAutoSkills = true});
        // In a duel the switch does nothing: it started on and stays on.
        skills->ToggleAutomatic();
        EXPECT_TRUE(skills->IsAutomatic());
        combat->SetRules({.canChangeSkillSettings = true});
        EXPECT_EQ(skills->IsAutomatic(), automatic);
    }
}

TEST_F(SkillsTest, SkillsPickedInANightStayInThatNight) {
    const Monster& monster = AddMonster(0, {2, 0}, Dummy());
    Equip({Sunbeam});
    Arrive();
    combat->SetRules({.skillsFromCards = true});
    // Sunbeam takes the first slot once, skills 1 to 5 fill the other five, and skill 6 finds none
    // free.
    for (const int id : {Sunbeam, Sunbeam, 1, 2, 3, 4, 5, 6}) skills->AddNightSkill(Active, id);
    EXPECT_EQ(std::tuple(Slot(0).id, Slot(1).id, Slot(5).id), std::tuple(Sunbeam, 1, 5))
        << "each once, and six at most";
    skills->GetNightSlots().AddDamageBonus(0, 500'000);
    skills->Tap(0);
    Step(3);
    const auto plain = double(DataHandler::GetActiveInfo(Sunbeam).damage);
    EXPECT_NEAR(LostHealth(monster).ToDouble() / plain, 1.5, 5e-6);
    // Ends the night, after which the equipped set is back in the slots. The monster isn't
    // replaced, so its lost health goes on adding up: 1.5 hits from the night and 1 plain one.
    combat->SetRules({});
    CastNow(Sunbeam);
    Step(2);
    EXPECT_NEAR(LostHealth(monster).ToDouble() / plain, 1.5 + 1, 5e-6) << "without the night's bonus";
}

TEST_F(SkillsTest, TheOpponentCastsEverySkillWithHisOwnStats) {
    // The hero has to outlast all the skills and must not strike back; the last check of this test
    // relies on that.
    hero->SetStatus(Dummy());
    Hero& opponent = StartDuel({2, 0}, {.attack = Attack, .health = Million, .range = 20});
    for (int id = 1; id <= SkillCount; ++id) {
        // The opponent's numbers come from this record and not from the player's store. His skill
        // damage of 2 million millionths doubles each hit, except the jelly's.
        skills->LoadOpponent({.skillDamage = 2 * Million,
                              .activeLvInc = 1,
                              .skillPreset = {id, -1, -1, -1, -1, -1},
                              .skillLv = {4},
                              .skillAwaken = {1},
                              .skillCool = {1.5f}});
        // The damage taken is counted from 0 for each skill.
        field->events = {};
        ASSERT_TRUE(Until(3, [&] { return skills->SlotsOf(Side::Enemy)[0].uses > 0; })) << id;
        // Prevents a second cast. The running one isn't stopped and still has to land all of its
        // hits.
        skills->SlotsOf(Side::Enemy).Clear();
        Step(0.5);
        // The same half second after the hero's own TimeRift or GrandFinale, the field is dark.
        // The opponent's casts must not darken it.
        EXPECT_FALSE(IsDark()) << id;
        Step(10);
        const dSkillActive& row = *DataHandler::GetSkillActive(id);
        // The skill has level 4, and activeLvInc adds one.
        const double unboosted = double(row.atkValue + (5 - 1) * row.atkValueInc) * HitsOf(id);
        EXPECT_NEAR(field->events.damageTaken.ToFloat(), id == Jelly ? unboosted : 2 * unboosted,
                    id == Jelly ? unboosted / 8 : unboosted * 1e-4)
            << id;
    }
    EXPECT_EQ(LostHealth(opponent), 0);
}

TEST_F(SkillsTest, AStoppedSkillLeavesNothingBehind) {
    const Monster& monster = AddMonster(0, {2, 0}, Dummy());
    Arrive();
    for (int id = 1; id <= SkillCount; ++id) {
        CastNow(id);
        // Stops each skill in the middle: its effects are visible, and many of its hits are still
        // to come.
        Step(0.5);
        EXPECT_GT(VisibleEffects(), 0) << id;
        EXPECT_EQ(IsDark(), id == TimeRift || id == GrandFinale) << id;
        skills->StopAll();
        // Nothing is stepped between StopAll and this check, so everything has to vanish within
        // the call itself.
        EXPECT_EQ(VisibleEffects() + skills->SummonCount(Side::Friendly), 0) << id;
        const BigInt lost = LostHealth(monster);
        // A hit that was still planned or flying would land in this second and raise the lost
        // health.
        Step(1);
        EXPECT_EQ(LostHealth(monster), lost) << id;
        EXPECT_FALSE(IsDark()) << id;
    }
}

TEST_F(SkillsTest, EffectsAreTranslucentDuringManyCastsAndOpaqueDuringOne) {
    AddMonster(0, {2, 0}, Dummy());
    Arrive();
    const auto highestAlpha = [] {
        float alpha = 0;
        // The ring around the caster isn't faded by other casts.
        for (const Particles* picture : World::Find("strikes/skills")->GetAll<Particles>())
            if (picture->IsPlaying() && picture->object->Name() != "ring")
                alpha = std::max(alpha, picture->color.a);
        return alpha;
    };
    // Each call waits only until its cast begins, so the effects of many skills overlap.
    for (int id = 1; id <= 20; ++id) CastNow(id);
    Step(0.1);
    // The highest value is below 0.5, so every playing picture but the rings is faded. The lower
    // limit makes sure that they can still be seen.
    EXPECT_GT(highestAlpha(), 0.2f);
    EXPECT_LT(highestAlpha(), 0.5f);
    skills->StopAll();
    CastNow(1);
    Step(0.5);
    EXPECT_EQ(highestAlpha(), 1);
}

TEST_F(SkillsTest, CastingAllocatesNoMemory) {
    for (int i = 0; i < 5; ++i) AddMonster(i, {2, float(i) / 2}, Dummy());
    Arrive();
    const auto cast = [this] {
        // The second cast follows after 5.5 seconds, when a longer cooldown would still hold it
        // back.
        skills->SlotsOf(Side::Friendly).ResetCooldowns();
        skills->Tap(0);
        for (int frame = 0; frame < 330; ++frame) World::Step(1 / 60.);
        skills->StopAll();
    };
    for (int id = 1; id <= SkillCount; ++id) {
        GiveSkill(id, 1, 9);
        Equip({id});
        cast();  // The engine's lists grow to their size.
        // Filling the slots allocates too, so it is done before this. Only the second cast lies
        // between the two counts.
        const size_t before = Allocations();
        cast();
        EXPECT_EQ(Allocations(), before) << id;
        // Proves that both calls really cast the skill. Otherwise a cast that never happened would
        // pass as one without allocations.
        EXPECT_EQ(Uses(id), 2);
    }
}

TEST_F(SkillsTest, WithoutTheirPicturesTheyStillHit) {
    AddMonster(0, {2, 0}, Dummy());
    Arrive();
    combat->showsSkillEffects = false;
    CastNow(GrandFinale);
    // Until returns false only if nothing became visible or dark in all 6 seconds. These seconds
    // also give the skill the time to land the hits that are counted next.
    EXPECT_FALSE(Until(6, [] { return VisibleEffects() > 0 || IsDark(); }));
    EXPECT_EQ(combat->meter.Find(GrandFinale)->hits, HitsOf(GrandFinale));
}

TEST_F(SkillsTest, ManyAtOnceShareABudgetOfParticlesAndStayBehindTheHero) {
    for (int i = 0; i < 5; ++i) AddMonster(i, {2, float(i) / 2}, Dummy());
    Arrive();
    // The test starts skills through the pool itself, past slots, taps and cooldowns, so that all
    // of them begin at the same moment.
    SkillPool& pool = skills->PoolOf(Side::Friendly);
    // Particles exist only while they are drawn.
    const auto thinnedOut = [&](int lastSkill) {
        for (int id = 1; id <= lastSkill; ++id) {
            // Start needs the grade that Prepare sets, so the two are called in this order.
            pool.Prepare(id, SkillGrade{.awakening = 9});
            pool.Start(id, 0, *combat->field.fighters[0]);
        }
        Step(0.1);
        for (const Particles* picture : World::Find("skills")->GetAll<Particles>())
            EXPECT_LT(picture->order, hero->Skeleton().order);
        // A frame has to be built before each look, as nothing is drawn in a test by itself. One
        // sparse picture that is playing is enough.
        const bool thinned = Until(2, [] {
            Renderer::BuildFrame();
            return std::ranges::any_of(World::Find("skills")->GetAll<Particles>(),
                                       [](const Particles* one) { return one->IsPlaying() && one->sparse; });
        });
        skills->StopAll();
        return thinned;
    };
    // Four skills fit into the budget and all 24 don't, so the pictures are thinned out only when
    // it is needed.
    EXPECT_FALSE(thinnedOut(4));
    EXPECT_TRUE(thinnedOut(SkillCount));
    // The hero returns to his usual order with the next step, not within StopAll.
    Step();
    EXPECT_EQ(hero->Skeleton().order, 0) << "among the monsters again";
}

// Passive skills, buffs, potions and the hero's own stats strengthen a cast and a summoned fighter's attacks.
TEST_F(SkillsTest, WhatStrengthensTheHeroReachesHisSkills) {
    constexpr int SkillStudy = 6, GoodCompany = 9;  // Passive skills.
    // Level 1 plus the twelve that the potions add.
    constexpr int Level = 13;
    // These potions add twelve levels to active and to passive skills.
    cHordeNightEnhance potions(DataHandler::Const->EquipType);
    potions.potion[4] = {0, 5, 16, 33, 42, -1};
    potions.potion[5] = {0, 6, 18, 36, 37, -1};
    DataHandler::SetPotionState(potions);
    Equip({FrostBurst, Jelly});
    // A set holds its passive skills behind the active ones, so their slots start at
    // ActiveSlotsPerSet.
    for (int slot = int(Skills::ActiveSlotsPerSet); const int passive : {SkillStudy, GoodCompany}) {
        DataHandler::AddSkillCount(GoodsType::PassiveSkill, passive, 1);
        DataHandler::FillSkillSlot(0, slot++, passive);
    }
    hero->SetStatus({.attack = Attack,
                     .health = Million,
                     .pierce = Million,
                     .criticalRate = Million,
                     .criticalDamage = 2 * Million,
                     .range = 20});
    // 5 %, which appears as 0.05 in the sum for FrostBurst below.
    hero->AddBuff(eEffectType::SkillDamage, 50'000);
    BaseStats armored = Dummy();
    // Would halve the damage if the hero's pierce didn't reach his skills and his summons.
    armored.defense = HalvingDefense;  // The hero pierces it.
    AddMonster(0, {2, 0}, armored);
    Step(16);  // A new set of passive skills starts after 15 seconds.
    skills->SlotsOf(Side::Friendly).ResetCooldowns();

    // The expected hit without bonuses. The critical rate of a million makes every hit critical,
    // and the critical damage doubles it.
    const auto criticalHit = [](int id) {
        const dSkillActive& row = *DataHandler::GetSkillActive(id);
        return 2 * double(row.atkValue + (Level - 1) * row.atkValueInc);
    };
    const auto dealt = [this](int id) {
        const SkillTotals& record = *combat->meter.Find(id);
        return record.totalDamage.ToFloat() / float(record.hits);
    };
    skills->Tap(0);
    Step(1);
    // The bonuses of the two passive skills.
    const double study = 0.1 + 0.005 * (Level - 1), company = 0.15 + 0.01 * (Level - 1);
    // The bonuses are added and not multiplied: with a total of 1, the study's 0.1 + 0.005 * 12 =
    // 0.16 and the buff's 0.05 give 1.21.
    const double heroTotal = double(StatTotals::Instance.Total(eEffectType::SkillDamage)) / 1e6;
    EXPECT_NEAR(dealt(FrostBurst) / criticalHit(FrostBurst), heroTotal + study + 0.05, 1e-4);
    skills->Tap(1);
    Step(3);
    // The jelly gets only the bonus for summons, 0.15 + 0.01 * 12 = 0.27. Neither the buff nor the
    // first passive skill counts for it.
    EXPECT_NEAR(dealt(Jelly) / criticalHit(Jelly), 1 + company, 1e-4);
}

// While the game saves power, it runs at ten frames a second.
TEST_F(SkillsTest, ASummonWalksToItsEnemiesAtAnyFrameRate) {
    for (const float frame : {1 / 60.f, 0.1f}) {
        Monster& monster = AddMonster(0, {2, 0}, Dummy());
        combat->meter.Reset();
        CastNow(Jelly);
        for (int second = 1; second <= 10; ++second) {
            GameLoop::StepVirtual(1, frame);
            // The monster jumps to -12 after 3 seconds, to 12 after 6 and to -12 after 9. The
            // jelly can reach 5 hits only if it follows, also with steps of 0.1 seconds.
            if (second % 3 == 0) monster.SetPosition({second % 2 == 0 ? 12.f : -12.f, 0});
        }
        EXPECT_GE(combat->meter.Find(Jelly)->hits, 5) << frame;
        // Lets the jelly leave before the next round.
        Step(3);
    }
}

TEST_F(SkillsTest, SummonsComeFightWaitAndLeave) {
    AddMonster(0, {8, 0}, Dummy());
    // One more summon than usual, hence the 2 below.
    hero->AddBuff(eEffectType::summonAdd, 1);
    Arrive();
    CastNow(Jelly);
    EXPECT_EQ(skills->SummonCount(Side::Friendly), 0) << "not before they have arrived";
    Step(3);
    EXPECT_EQ(skills->SummonCount(Side::Friendly), 2);
    EXPECT_GE(combat->meter.Find(Jelly)->hits, 2) << "they have walked to the monster";
    // They stay for 9 seconds, not counting the pause.
    {
        // The field is paused for as long as this object lives, that is until the end of the
        // block. The 20 seconds are more than a summon's whole stay, so it would be gone if they
        // counted.
        const Hold pause = combat->field.pause.Acquire();
        Step(20);
    }
    // Together with the 3 seconds before the pause this makes 8.5, just before the end of their
    // stay. The next step goes past it.
    Step(5.5);
    EXPECT_EQ(skills->SummonCount(Side::Friendly), 2);
    Step(1.2);
    EXPECT_EQ(VisibleEffects(), 0);

    CastNow(Jelly);
    // Has to cancel summons that are still on their way, too, or they would appear within the next
    // second.
    skills->DismissSummons();  // They haven't arrived yet.
    Step(1);
    EXPECT_EQ(VisibleEffects() + skills->SummonCount(Side::Friendly), 0);
}

TEST_F(SkillsTest, TheMeterAddsUpToTheHealthThatTheTargetsLost) {
    BaseStats tough = Dummy();
    // Takes a quarter off each hit. The sums agree only if the meter counts what is left after it.
    tough.damageReduction = 250'000;
    std::vector<const Monster*> targets;
    // Two rows of three: x goes from 2 to 4, and the whole division i / 3 gives a y of 0 or 1.
    for (int i = 0; i < 6; ++i) targets.push_back(&AddMonster(i, {2 + float(i % 3), float(i / 3)}, tough));
    Arrive();
    combat->skills.ToggleAutomatic();
    // Six groups of four skills, each used automatically for 15 seconds.
    for (int first = 1; first <= SkillCount; first += 4) {
        Equip({first, first + 1, first + 2, first + 3});
        skills->SlotsOf(Side::Friendly).ResetCooldowns();
        Step(15);
    }
    BigInt counted, lost;
    for (const SkillTotals& record : combat->meter.Skills()) counted += record.totalDamage;
    for (const Monster* target : targets) lost += LostHealth(*target);
    EXPECT_EQ(combat->meter.Skills().size(), size_t(SkillCount));
    EXPECT_GT(lost, 0);
    // Must be exact. A hit that is counted twice or missed by the meter shows here.
    EXPECT_EQ(counted, lost);

    const int hits = combat->meter.Find(3)->hits;
    hero->TakeHit({.attack = 5, .skillId = 3});
    EXPECT_EQ(combat->meter.Find(3)->hits, hits + 1) << "the opponent's skill is counted with the hero's";
}

TEST(DamageMeterTest, ASkillsTotalsAddUpTheHitsOfEachUse) {
    DamageMeter meter;
    meter.AddSkill(4, 2);
    meter.CountHit(4, 1000);  // The meter is still off.
    meter.enabled = true;
    meter.CountHit(5, 1000);  // This skill wasn't added.
    const SkillTotals& record = meter.Skills().at(0);
    // No use and no second have been counted yet, so the averages have to be 0 instead of dividing
    // by zero.
    EXPECT_EQ(record.DamagePerUse() + record.DamagePerSecond() + record.totalDamage, 0);
    // The first use deals 2 * 30 = 60 and the second 2 * 50 = 100, in 2 seconds each: 160 in
    // total.
    for (const int damage : {30, 50}) {
        meter.CountUse(4);
        meter.AddSecond();
        meter.AddSecond();
        meter.CountHit(4, damage);
        meter.CountHit(4, damage);
    }
    meter.AddSecond();  // Doesn't count, because no hit follows it.
    EXPECT_EQ(std::tuple(record.slot, record.uses, record.hits), std::tuple(2, 2, 4));
    EXPECT_EQ(record.DamagePerUse(), 80);
    // 160 / 4 seconds. With the fifth second, which no hit follows, it would be 32.
    EXPECT_EQ(record.DamagePerSecond(), 40);
    // The field holds the best finished use. The second use still runs, so its 100 shows only in
    // the method, which compares the two.
    EXPECT_EQ(record.bestUseDamage, 60);
    EXPECT_EQ(record.BestUseDamage(), 100) << "the running use counts";
}

}  // namespace
