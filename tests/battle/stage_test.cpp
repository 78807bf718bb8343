// Stages: waves, wins, defeats, rewards, and the way from one to the next.

#include <set>
#include <sstream>

#include "data/records/goods.h"
#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/families/arena.h"
#include "store/families/awakening.h"
#include "store/families/books.h"
#include "store/families/char_stats.h"
#include "store/families/goods.h"
#include "store/families/masks.h"
#include "store/families/pets.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "store/families/weapons.h"
#include "tests/battle/battle_fixture.h"
#include "tests/ui/sample_screen.h"

namespace {

using DataHandler::PlayData;

// Plays stages in a real battle and steers them from outside: Begin starts one, ReachLastWave
// clears the waves before the last, and DefeatHero ends it badly. The tests then read the outcome
// from the store and from the battle's flow.
class StageTest : public BattleFixture {
protected:
    // Sets the stage directly, without a change of stage, and returns when the fight runs and the
    // time in Arrival has passed. A failed ASSERT leaves just this helper, and the test goes on.
    static void Begin(int stage = 101) {
        PlayData->curStage = stage;
        BattleManager::BeginStages();
        ASSERT_TRUE(Until(5, Fighting));
        Step(Arrival);
    }
    static void DefeatHero() { CurrentBattle().hero.LoseHealth(1'000'000); }
    static void ReachLastWave() {
        ASSERT_TRUE(Until(30, [] {
            // Checked before the killing, so that the last wave is left alive for the test.
            if (CurrentBattle().flow.IsLastWave()) return true;
            KillEnemies();
            return false;
        }));
        Step(2.1);  // The last monster can't be hurt in its first two seconds.
    }
};

TEST_F(StageTest, ANewHeroClearsStageAfterStageAlone) {
    Begin();
    EXPECT_EQ(CurrentBattle().monsters.AliveCount(), DataHandler::Const->waveMonsterCount);
    // Nobody steers here: the hero has to find and beat the monsters by himself.
    ASSERT_TRUE(Until(60, [] { return Stage() == 102; }));
    EXPECT_EQ(PlayData->clearStage, 101);
    ASSERT_TRUE(Until(10, Fighting));
    EXPECT_GT(DataHandler::Goods->gold, 0);
    EXPECT_GT(PlayData->playerLv, 1);
    // The new stage begins with its first wave and a healed hero, not with what the last one left.
    EXPECT_EQ(CurrentBattle().flow.WaveNumber(), 1);
    EXPECT_EQ(CurrentBattle().hero.HealthFraction(), 1);
    ASSERT_TRUE(Until(600, [] { return Stage() >= 105; }));  // He gets this far without training.
}

TEST_F(StageTest, TheSameSeedGivesTheSameFight) {
    // Notes the state every half second for a minute. A difference in movement, health, monsters
    // or gold changes the text, even if both fights end alike.
    const auto play = [] {
        std::ostringstream trace;
        BattleManager::BeginStages();
        for (int i = 0; i < 120; ++i) {
            Step(0.5);
            const Vec3 position = CurrentBattle().hero.Position();
            trace << position.x << ' ' << position.y << ' ' << CurrentBattle().hero.HealthPoints().ToString()
                  << ' ' << CurrentBattle().monsters.AliveCount() << ' '
                  << DataHandler::Goods->gold.ToString() << '\n';
        }
        return trace.str();
    };
    const std::string first = play();
    // The first run changed gold and progress, so the battle is opened again to begin from the
    // same state.
    CloseBattle();
    OpenBattle(SOURCE_FOLDER "/content");
    EXPECT_EQ(play(), first);
    CloseBattle();
    constexpr uint64_t otherSeed = 8;
    OpenBattle(SOURCE_FOLDER "/content", "field", otherSeed);
    // Shows that the trace depends on the seed. Otherwise the equality above would prove little.
    EXPECT_NE(play(), first);
}

TEST_F(StageTest, AfterADefeatTheStageBeforeIsRepeated) {
    SampleScreen::Add("Defeat");
    struct Case {
        // Stage 105 leads back to 104. Stage 301 leads back across the border of its area to 250,
        // the last stage of area 2.
        int lost, repeated;
    };
    // Before the very first stage there is none, so it is itself repeated.
    for (const auto [lost, repeated] : {Case{105, 104}, Case{101, 101}, Case{301, 250}}) {
        SCOPED_TRACE(lost);
        Begin(lost);
        DefeatHero();
        // The stage changes at once, before the screen opens and the next fight begins.
        EXPECT_EQ(Stage(), repeated);
        EXPECT_TRUE(PlayData->stageRepeat);
        ASSERT_TRUE(Until(3, [] { return Screens::IsOpen("Defeat"); }));
        ASSERT_TRUE(Until(5, Fighting));
        // Nobody closed the screen, so it must go away by itself before the fight.
        EXPECT_FALSE(Screens::IsOpen("Defeat"));
        EXPECT_EQ(CurrentBattle().hero.HealthFraction(), 1);

        // The stage is repeated until the player turns that off.
        ASSERT_TRUE(Win());
        ASSERT_TRUE(Until(5, Fighting));
        EXPECT_EQ(Stage(), repeated);
        // With the repeat turned off, the same win leads on to another stage.
        PlayData->stageRepeat = false;
        ASSERT_TRUE(Win());
        EXPECT_NE(Stage(), repeated);
        ASSERT_TRUE(Until(5, Fighting));
    }
}

TEST_F(StageTest, TrainingAndAPassiveSkillRaiseTheRewardsOfAWin) {
    using DataHandler::PaidWith;
    constexpr int TreasureNose = 4, NosePercent = 10;   // The passive skill's id, and its bonus at level 1.
    constexpr int GoldFound = 3, ExperienceGained = 4;  // The ids of stats. Each level adds a percent.
    PlayData->playerLv = 50;                            // A stage's experience brings no new level there.
    DataHandler::AddLevelPoints(100);
    // Both purchases come out of the 100 points: 20 levels for gold and 40 for experience.
    ASSERT_TRUE(DataHandler::BuyStatLevels(PaidWith::Points, GoldFound, 20));
    ASSERT_TRUE(DataHandler::BuyStatLevels(PaidWith::Points, ExperienceGained, 40));
    DataHandler::AddSkillCount(GoodsType::PassiveSkill, TreasureNose, 1);
    // Active and passive slots of a set share one numbering, so the first passive slot has the
    // number of active slots as its index.
    constexpr int firstPassiveSlot = int(Skills::ActiveSlotsPerSet);
    DataHandler::FillSkillSlot(PlayData->usePreset, firstPassiveSlot, TreasureNose);
    Begin();
    // Ends the cooldown after a change of skills, if it is still running.
    CurrentBattle().combat.hero.passives.RestartForBattle();
    // Taken after the start of the fight, so that the differences below contain what comes in from
    // here on.
    const BigInt gold = DataHandler::Goods->gold, experience = PlayData->playerExp;
    ASSERT_TRUE(Win());
    const dArea& next = DataHandler::GetArea(102);  // A win pays the gold and experience of the next stage.
    // The bonuses are added, not multiplied: 100 + 20 + 10 gives 130 percent, where 1.2 * 1.1
    // would give 132. The multiplication comes before the division, so that the percentage isn't
    // cut off.
    EXPECT_EQ(DataHandler::Goods->gold - gold, next.gold * (120 + NosePercent) / 100);
    EXPECT_EQ(PlayData->playerExp - experience, next.exp * (140 + NosePercent) / 100);
}

TEST_F(StageTest, TheFirstOutcomeDecides) {
    Begin();
    ReachLastWave();
    KillEnemies();
    ASSERT_FALSE(Fighting());
    // Reports the defeat directly to the battle, as a hero who falls right after the last monster
    // would. The stage is already won, so the report must change nothing.
    CurrentBattle().combat.host.OnHeroDefeated();
    EXPECT_EQ(Stage(), 102) << "a hero that falls in the moment of its victory has won";
    EXPECT_FALSE(PlayData->stageRepeat);

    ASSERT_TRUE(Until(5, Fighting));
    Step(Arrival);
    ReachLastWave();
    // Finds the last monster by its shown slot, the first at or after 0. It is looked up before
    // the hero falls, because the defeat starts a change of stage.
    Fighter& last =
        CurrentBattle().monsters.At(CurrentBattle().combat.field.shown.Next(0, Battlefield::MonsterSlots));
    // Now the order is reversed: the defeat on stage 102 comes first and leads back to 101. The
    // monster's death must then neither move the stage forward nor raise clearStage to 102.
    DefeatHero();
    last.Die();
    EXPECT_EQ(Stage(), 101) << "the victory comes too late";
    EXPECT_EQ(PlayData->clearStage, 101);
}

TEST_F(StageTest, NoWaveFollowsIfTheHeroDiesWithTheLastEnemyOfAWave) {
    Begin(105);
    Step(0.5);
    // The wave is cleared just before the hero falls, with no step between, so the next wave is
    // already due when the defeat comes.
    KillEnemies();
    DefeatHero();
    // Gives a wave that was wrongly still planned the time to appear.
    Step(0.5);
    EXPECT_EQ(CurrentBattle().monsters.AliveCount(), 0);
    EXPECT_EQ(Stage(), 104);
}

TEST_F(StageTest, AStageOfOneWaveHasOnlyItsElite) {
    // With one wave, the first is also the last, so no common monsters come before the elite.
    for (dArea& row : DataHandler::stages.areas) row.wave = 1;
    Begin();
    EXPECT_EQ(CurrentBattle().monsters.AliveCount(), 1);
    ASSERT_TRUE(Win());
    EXPECT_EQ(Stage(), 102);
}

TEST_F(StageTest, AnAreaEndsWithItsBossAndLeadsIntoTheNext) {
    Begin(150);
    ReachLastWave();
    ASSERT_TRUE(Until(3, [] { return CurrentBattle().combat.field.shown.Has(BossSlot.first); }));
    // Read before the win, because the background changes on the way into the next area.
    const int background = CurrentBattle().background.ShownId();
    ASSERT_TRUE(Win());
    // An area has 50 stages here, so 150 is followed by 201 and not by 151.
    EXPECT_EQ(Stage(), 201);
    ASSERT_TRUE(Until(5, Fighting));
    EXPECT_NE(CurrentBattle().background.ShownId(), background);
}

TEST_F(StageTest, AStageIsLostWhenItsTimeRunsOut) {
    Begin(103);
    // Neither this monster nor the hero dies before the time is up.
    const BaseStats stats{.attack = 1, .health = BigInt::PowerOfTen(30)};
    // The stage's own monsters have to go first, or they could decide the fight before the clock
    // does.
    CurrentBattle().monsters.Clear();
    CurrentBattle().monsters.Spawn(
        {.row = DataHandler::GetMonster(1), .slots = {0, 100}, .baseStats = stats, .position = {20, 0}});
    // Stops while the clock still shows 1, to prove that the fight goes on until the very end. The
    // next 1.1 seconds carry it past zero.
    ASSERT_TRUE(Until(DataHandler::Const->stageTimeout,
                      [] { return CurrentBattle().flow.clock.RemainingSeconds() == 1; }));
    EXPECT_TRUE(Fighting());
    Step(1.1);
    EXPECT_FALSE(Fighting());
    // Running out of time counts as a defeat, so stage 103 leads back to 102.
    EXPECT_EQ(Stage(), 102);
}

TEST_F(StageTest, TheFieldRestsWhileATransitionRuns) {
    Begin();
    EXPECT_FALSE(BattleManager::IsChanging());
    BattleManager::GoToStage(1, 4);
    Step();
    EXPECT_TRUE(BattleManager::IsChanging());
    const Vec3 before = CurrentBattle().hero.Position();
    const int remaining = CurrentBattle().flow.clock.RemainingSeconds();
    for (int i = 0; i < 40; ++i) {
        // Steers in each step, because a hero without input might stand still anyway. During the
        // transition he must ignore it.
        BattleManager::Current()->Steer({1, 0});
        Step();
    }
    EXPECT_EQ(CurrentBattle().hero.Position(), before);
    // The clock rests too, so a transition costs no time of the stage.
    EXPECT_EQ(CurrentBattle().flow.clock.RemainingSeconds(), remaining);
    ASSERT_TRUE(Until(5, Fighting));
    EXPECT_EQ(Stage(), 104);
    EXPECT_EQ(CurrentBattle().monsters.AliveCount(), DataHandler::Const->waveMonsterCount);
}

TEST_F(StageTest, AChangeOfStageLeavesNoMonsterBehind) {
    Begin();
    BattleManager::GoToStage(2, 1);  // Its figures begin to load just before the next change.
    Step(2.6);
    // The second change comes while the first is still under way, so figures for stage 201 may be
    // loading when their stage is dropped.
    BattleManager::GoToStage(3, 1);
    ASSERT_TRUE(Until(6, Fighting));
    // Lets the figures of the new wave appear before they are counted.
    Step(0.1);
    int shown = 0;
    for (int i = 0; i < Battlefield::MonsterSlots; ++i) shown += CurrentBattle().combat.field.shown.Has(i);
    // A figure left over from stage 201 would make the shown slots outnumber the living monsters.
    EXPECT_EQ(shown, CurrentBattle().monsters.AliveCount());
}

TEST_F(StageTest, ListenersHearOfEveryChangeOfStage) {
    Begin(105);
    std::vector<int> heard;
    // The guard is declared after the list that its listener fills, so it is destroyed first and
    // the listener can't write to a list that is gone.
    const ListenerGuard listening =
        Changes::Listen(Change::CurrentStage, [&](int) { heard.push_back(Stage()); });
    DefeatHero();
    BattleManager::GoToStage(2, 3);
    // The listener reads the stage itself, so these values also show that the store is already
    // changed when listeners are called. The second change is heard although the first one's
    // transition hasn't run.
    EXPECT_EQ(heard, (std::vector{104, 203}));
}

TEST_F(StageTest, TrainingHealthDoesntHealTheHero) {
    Begin();
    // Without monsters, nothing but the test changes the hero's health.
    CurrentBattle().monsters.Clear();
    Step(0.5);
    Hero& hero = CurrentBattle().hero;
    hero.LoseHealth(500'000);
    const BigInt fullHealth = hero.Stats().health, remaining = hero.HealthPoints();
    DataHandler::AddGold(BigInt::PowerOfTen(9));
    constexpr int healthStat = 2;
    ASSERT_TRUE(DataHandler::BuyStatLevels(DataHandler::PaidWith::Gold, healthStat, 1));
    EXPECT_GT(hero.Stats().health, fullHealth);
    // Training raises the maximum, but the points he has stay the same, so his health bar sinks a
    // little.
    EXPECT_EQ(hero.HealthPoints(), remaining);
}

TEST_F(StageTest, StatTotalsApplyOnTheFieldAndInTheArena) {
    using enum eEffectType;
    constexpr int goldStats = 6, pets = 28, bookSets = 18, firstWeapon = 17, lastWeapon = 23;
    // Raises many sources of bonuses, because the comparison below needs totals that differ from
    // zero and from one another.
    for (int id = 1; id <= goldStats; ++id) DataHandler::charStats.goldStats.Find(id)->level = 1000;
    for (int id = 1; id <= pets; ++id) DataHandler::AddPet(id, 1);
    for (int id = 1; id <= bookSets; ++id) DataHandler::UpdateBookSetLevel(id, 2);
    // From the fifth rarity on, a weapon gives its owner a second bonus.
    for (int id = firstWeapon; id <= lastWeapon; ++id) DataHandler::AddWeapon(id, 1);
    ASSERT_TRUE(DataHandler::EquipWeapon(lastWeapon));
    Begin();

    const StatTotals& totals = StatTotals::Instance;
    const FighterStats& stats = CurrentBattle().hero.Stats();
    // The arena gets its own description of the hero, so a bonus can reach the field and still be
    // missing there.
    const dPvpSpec arena = DataHandler::GetArenaFighter(0);
    // Each row has the same value from three places, brought to one form. The field stores the
    // damage that still gets through and a basic attack rate that includes the base, so FullRate
    // is taken out of both. Its basic attack already contains the final damage bonus, so the plain
    // attack is scaled by that bonus first.
    const struct {
        eEffectType type;
        BigInt total, onField, inArena;
    } values[] = {
        {DmgDec, totals.Total(DmgDec), FullRate - stats.damageTakenRate, arena.decDmg},
        {Pierce, totals.Total(Pierce), stats.pierce, arena.pierce},
        {CrtRate, totals.Total(CrtRate), stats.criticalRate, arena.criticalRate},
        {CrtDam, totals.Total(CrtDam), int(stats.criticalDamage), int(arena.criticalPower)},
        {NormalAtk, totals.Total(NormalAtk), stats.basicAttackDamageRate - FullRate, arena.normalAtkDamage},
        {SummonDmg, totals.Total(SummonDmg), stats.summonBonus.damage, arena.summonDamage},
        {AtkBase, Damage::Scaled(totals.Attack(), totals.Total(DmgFinal)), stats.basicAttack,
         Damage::Scaled(arena.charAtk, arena.damageFinal)},
        {HpBase, totals.Health(), stats.health, arena.charHp},
        {DefBase, totals.Defense(), stats.defense, arena.charDef},
    };
    // Begins with 0, so inserting a total fails if it is zero or a repeat. Two equal totals would
    // hide that their fields are mixed up.
    std::set<BigInt> seen{0};
    for (const auto& [type, total, onField, inArena] : values) {
        EXPECT_TRUE(seen.insert(total).second) << int(type) << " is 0 or equals another value";
        EXPECT_EQ(onField, total) << int(type);
        EXPECT_EQ(inArena, total) << int(type);
    }
}

// Stages after the table's end use its last row, so that row must be too hard even for the strongest hero.
TEST_F(StageTest, TheLastStageAsksForMoreThanTheLastLevelOfEverything) {
    constexpr int weaponLevel = 250, petLevel = 200, maskLevel = 100, awakeningLevel = 50, robotVersion = 15,
                  robotExperience = 100;
    // Levels are written straight into the store, which skips prices and level limits.
    for (auto* stats : {&DataHandler::charStats.goldStats, &DataHandler::charStats.pointStats})
        for (auto& [id, stat] : *stats) stat.level = stat.maxLv;
    for (auto& [id, weapon] : DataHandler::weapons.rows) {
        weapon.have = true;
        weapon.level = weaponLevel;
    }
    for (auto& [id, pet] : DataHandler::pets.rows) {
        pet.have = true;
        pet.level = petLevel;
    }
    PlayData->playerLv = DataHandler::Const->playerMaxLv;
    // Uses the number of weapons as an id, so it relies on ids that run from 1 without a gap and
    // equips the last one.
    PlayData->weapon = int(DataHandler::weapons.rows.Size());
    PlayData->petPresets[0] = {26, 27, 28};  // Pets of the highest rarity.
    DataHandler::masks.state->lv = maskLevel;
    // GetAwakenLevel returns this as long as no Trial of Awakening is won.
    DataHandler::awakening.state->awaken = awakeningLevel;
    for (const int robot : {1, 2}) DataHandler::SetRobotState({robot, robotVersion, robotExperience, true});
    constexpr int otherBonuses = 4;  // The factor of treasures, titles, abilities and boosts.
    // The suggested power of the last row must exceed four times the hero's battle power, because
    // the bonuses in otherBonuses aren't set up above.
    EXPECT_GT(DataHandler::GetSuggestedStagePower(DataHandler::stages.areas.back()),
              StatTotals::Instance.BattlePower() * otherBonuses);
}

}  // namespace
