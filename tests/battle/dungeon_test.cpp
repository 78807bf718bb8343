// The levels of the seven dungeons, with the game's own tables.

#include "battle/spawn/dungeon_waves.h"
#include "store/derived/strength.h"
#include "store/families/books.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "tests/battle/battle_fixture.h"
#include "tests/battle/samples.h"

namespace {

using enum eBattleType;

class DungeonTest : public BattleFixture {
protected:
    static SpawnOrders Wave(eBattleType type, int level, int wave, Vec2 hero = {}) {
        return DungeonWaves(DungeonKindOf(type), *DataHandler::GetDungeonRow(type), level)
            .Orders(wave, hero, GameRandom());
    }
    static BattleRun<DungeonMode> Enter(eBattleType type, int level = 1) {
        auto run = BattleManager::Begin<DungeonMode>(type, level);
        EXPECT_TRUE(Until(4, Fighting));
        Step(Arrival);
        return run;
    }
};

TEST_F(DungeonTest, EachDungeonHasItsOwnMonsters) {
    const struct {
        eBattleType type;
        int level, wave;
        // The first slot of each monster's kind: 0, 40, 80 and so on for common monsters, 200 for elites, 220
        // for bosses and for common monsters of their size.
        std::vector<int> firstSlots;
    } cases[] = {
        {GoldDungeon, 1, 1, std::vector(10, 0)}, {GoldDungeon, 1, 4, {220, 0, 0, 0, 0, 0, 0, 0, 0, 0}},
        {EnhanceStoneDungeon, 1, 3, {80}},       {EnhanceStoneDungeon, 1, 6, {0}},
        {PetDungeon, 10, 2, {0, 0, 0, 0, 0}},    {PetDungeon, 10, 3, {220, 0, 0, 0, 0}},
        {PetDungeon, 11, 3, {200, 0, 0, 0, 0}},  {AwakenStoneDungeon, 1, 1, {220}},
        {AwakenDungeon, 1, 1, {80, 40, 0}},      {RobotDungeon, 1, 1, {220}}};
    for (const auto& [type, level, wave, firstSlots] : cases) {
        std::vector<int> found;
        for (const SpawnOrder& order : Wave(type, level, wave)) found.push_back(order.slots.first);
        EXPECT_EQ(found, firstSlots) << int(type) << " wave " << wave;
    }
}

TEST_F(DungeonTest, MonstersAreAsStrongAsTheirLevelSays) {
    DataHandler::Const->monBossHp = 5'000'000;  // Bosses have five times the health.
    for (eBattleType type : {GoldDungeon, EnhanceStoneDungeon, AwakenStoneDungeon}) {
        nDiffRew& level = DataHandler::GetDungeon(type)->row->diffs[1];
        level.monHp = 200;
        level.hpInc = 7;           // Added for each wave, but only in the Stone Quarry.
        level.movSpeed = 500'000;  // Half the speed in the monster's own row.
    }
    EXPECT_EQ(Wave(GoldDungeon, 2, 4)[0].baseStats.health, 5 * 200);
    EXPECT_EQ(Wave(GoldDungeon, 2, 4)[1].baseStats.health, 200);
    EXPECT_EQ(Wave(EnhanceStoneDungeon, 2, 3)[0].baseStats.health, 200 + 3 * 7);
    // The giant has the size of a boss, but not its extra health.
    const SpawnOrder giant = Wave(AwakenStoneDungeon, 2, 1)[0];
    EXPECT_EQ(giant.baseStats.health, 200);
    EXPECT_FLOAT_EQ(giant.baseStats.moveSpeed, float(giant.row.movSpeed) / 2);
}

TEST_F(DungeonTest, WavesComeInAtTheirPlaces) {
    const struct {
        eBattleType type;
        int wave;
        Vec2 hero;
        Rect within;  // Contains all places of a wave with their random offsets, and at least 0.1 units more
                      // at each side.
    } cases[] = {{GoldDungeon, 1, {}, {-25.3f, 11.2f, 10.6f, 7.6f}},
                 {GoldDungeon, 3, {}, {14.7f, -18.8f, 10.6f, 7.6f}},
                 {EnhanceStoneDungeon, 3, {}, {93.7f, 1.2f, 2.6f, 1.6f}},
                 {AwakenStoneDungeon, 1, {-3, 9}, {-7.3f, -0.8f, 1.6f, 1.6f}},
                 {PetDungeon, 1, {-18, 9}, {-13.3f, 1.2f, 38.6f, 15.6f}},
                 {RelicDungeon, 1, {20, 0}, {-20.3f, -11.8f, 35.6f, 23.6f}},
                 {RobotDungeon, 1, {}, {1.9f, -5.7f, 0.2f, 0.2f}}};
    for (const auto& [type, wave, hero, within] : cases)
        for (int round = 0; round < 30; ++round)
            for (const SpawnOrder& order : Wave(type, 1, wave, hero))
                EXPECT_TRUE(within.Contains(order.position) &&
                            DungeonKindOf(type).battle.ground.Contains(order.position))
                    << int(type) << ": " << order.position.x << ' ' << order.position.y;
}

// Real players have critical hits, pets and enhanced skills. This hero has only four skills, at level 1, so
// he needs more power than they do.
TEST_F(DungeonTest, TheNeededPowerIsNearTheOneThatWins) {
    constexpr double tooLittle = 0.45, plenty = 2.6;
    // Attack and health as fractions of the power, as players train them.
    constexpr double attackShare = 1 / 10.8, healthShare = 5.8 / 10.8;
    DataHandler::PlayData->skillPresets[0] = {1, 2, 4, 7, -1, -1};
    if (!CurrentBattle().combat.skills.IsAutomatic()) CurrentBattle().combat.skills.ToggleAutomatic();
    const auto wins = [](eBattleType type, int level, double power) {
        const auto run = BattleManager::Begin<DungeonMode>(type, level);
        Until(6, Fighting);
        BaseStats stats = CalculateHeroStats();
        stats.attack = BigInt(power * attackShare);
        stats.health = BigInt(power * healthShare);
        CurrentBattle().hero.SetStatus(stats);
        EXPECT_TRUE(Until(65, [&] { return run->ResultIfEnded(); }));
        return run->ResultIfEnded()->IsWon();
    };
    for (const eBattleType type : {GoldDungeon, EnhanceStoneDungeon, PetDungeon, AwakenStoneDungeon,
                                   RelicDungeon, AwakenDungeon, RobotDungeon})
        for (const int level : {1, 4, 10}) {
            const DungeonWaves waves(DungeonKindOf(type), *DataHandler::GetDungeonRow(type), level);
            const double needed = waves.RequiredPower().ToDouble();
            EXPECT_FALSE(wins(type, level, needed * tooLittle)) << int(type) << " level " << level;
            EXPECT_TRUE(wins(type, level, needed * plenty)) << int(type) << " level " << level;
        }
}

// The powers come from the diaries that `drive` writes with its command "play". After a change of the stages
// or of growth, play again and update them. The first hundred stages need less power than players have there.
TEST_F(DungeonTest, AStageSuggestsThePowerThatPlayersHaveThere) {
    for (const auto& [stage, power] : {std::pair{302, 480e3},
                                       {420, 1.25e6},
                                       {607, 3.75e6},
                                       {717, 9.25e6},
                                       {920, 28e6},
                                       {1117, 116e6},
                                       {1240, 235e6},
                                       {1340, 437e6},
                                       {1520, 706e6},
                                       {1720, 1.18e9},
                                       {1920, 1.91e9},
                                       {2120, 2.81e9}}) {
        const double suggested = DataHandler::GetSuggestedStagePower(DataHandler::GetArea(stage)).ToDouble();
        EXPECT_NEAR(suggested / power, 1, 0.25) << stage;
    }
}

TEST_F(DungeonTest, TheTemplesBossSleepsUntilItIsAlone) {
    const auto run = Enter(RelicDungeon);
    KillEnemies();  // The boss comes with the second wave.
    Step(Arrival + 0.1);
    Monster& boss = CurrentBattle().monsters.At(BossSlot.first);
    Step(0.5);
    EXPECT_EQ(boss.Position().XY(), Vec2(-20, 0));
    boss.TakeHit({BigInt::PowerOfTen(40)});
    EXPECT_EQ(boss.HealthFraction(), 1);
    for (int slot = 0; slot < CommonSlots.count; ++slot)
        CurrentBattle().monsters.At(slot).LoseHealth(FullRate);
    Step(1);
    EXPECT_GT(boss.Position().x, -19);
    EXPECT_FALSE(run->ResultIfEnded());
    KillEnemies();
    EXPECT_TRUE(run->ResultIfEnded() && run->ResultIfEnded()->IsWon());
}

TEST_F(DungeonTest, TheQuarrysMudSlowsMoreWithEachLevel) {
    // The mud takes 42 % of the speed at level 1, 2 % more at each further level, and 90 % at most.
    for (const auto& [level, remaining] : {std::pair{1, 0.58f}, {10, 0.4f}, {90, 0.1f}}) {
        const auto run = Enter(EnhanceStoneDungeon, level);
        const float full = CalculateHeroStats().moveSpeed / 100'000;  // Units a second.
        ASSERT_TRUE(Until(4, [&] { return CurrentBattle().hero.WalkingSpeed() < full; }));
        EXPECT_NEAR(CurrentBattle().hero.WalkingSpeed(), full * remaining, 0.01);
    }
}

TEST_F(DungeonTest, OnlyAWonLevelsKillsComeIntoTheBook) {
    const int common = DataHandler::GetDungeonRow(GoldDungeon)->monsterNormal[0];
    const auto kills = [&] { return DataHandler::GetBook(common)->cnt; };
    DataHandler::books.rows[common].lv = 1;  // A book at level 0 counts no kills.
    const int before = kills();
    auto run = Enter(GoldDungeon);
    KillEnemies();
    CurrentBattle().hero.Die();
    EXPECT_FALSE(run->ResultIfEnded()->IsWon());
    EXPECT_EQ(BattleManager::Type(), eBattleType::Stage)
        << "after a lost level the stages go on by themselves";
    run = Enter(GoldDungeon);
    EXPECT_EQ(kills(), before);
    ASSERT_TRUE(Win());
    EXPECT_EQ(kills(), before + 39);  // Four waves of ten are 40, and one of those is the boss.
    Step(20);
    EXPECT_EQ(BattleManager::Type(), GoldDungeon)
        << "after a won level the battle waits for the screen that began it";
}

}  // namespace
