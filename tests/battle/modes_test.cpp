// Battles other than the stages, as far as the field runs them.

#include "battle/battle_camera.h"
#include "battle/battle_tables.h"
#include "battle/modes/arena_mode.h"
#include "battle/modes/endless_boss_mode.h"
#include "battle/modes/night_mode.h"
#include "battle/modes/tower_mode.h"
#include "data/store/arcade.h"
#include "data/store/books.h"
#include "data/store/dungeons.h"
#include "data/store/guild.h"
#include "data/store/night.h"
#include "tests/battle/combat_fixture.h"

namespace {

// Sends two monsters that stand there, and remembers what it hears.
class FakeDungeon : public ChosenDungeon {
public:
    int GetDungeonBg() override { return 101; }
    void ActiveDugeonObject(eBattleType, bool) override {}
    void OnOffBtnDungeonOut(bool on) override { wayOut = on; }
    bool GoesOn() override { return goesOn; }
    void GetSuccessOrFail(bool success) override { ++(success ? won : lost); }
    void InitMonDungeon(MonsterField&) override {}
    void SummonMonDungeon(const DungeonStat& stat, int wave, SpawnOrders& orders) override {
        waves.push_back(wave);
        SpawnOrder order{{0, 40}};
        order.status = {.health = stat.biMonHp};
        orders.assign(2, order);
    }

    bool wayOut = true, goesOn = false;
    int won = 0, lost = 0;
    std::vector<int> waves;
};

class DungeonTest : public CombatFixture {
protected:
    void SetUp() override {
        CombatFixture::SetUp();
        PlayData().curStage = 107;
        info.wave = 2;
        info.timeOut = 30;
        info.monsterNormal = {1, 2};
        info.monsterBoss = {3};
        info.diffs.resize(3);
        for (int i = 0; i < 3; ++i) {
            info.diffs[size_t(i)].monHp = 100 * (i + 1);
            info.diffs[size_t(i)].hpInc = 7;
        }
        DataHandler::dungeons.gold.row = info;
        DataHandler::dungeons.reinStone.row = info;
        DataHandler::dungeons.robotRows = {info};
    }
    static cPlayData& PlayData() { return *DataHandler::PlayData; }
    void Enter(eBattleType type, int level = 2) {
        BattleManager::SetBattleTypeDungeon(type, dungeon);
        BattleManager::DungeonStart(level);
        EXPECT_FALSE(dungeon.wayOut);
        ASSERT_TRUE(Until(4, [] { return !Parts().flow.Decided(); }));
        Step(1.2);
    }
    static void Smite() { Parts().combat.dispatch.Enemies().Strike({BigInt::PowerOfTen(40)}); }

    dDungeonInfo info;
    FakeDungeon dungeon;
};

TEST_F(DungeonTest, WavesAgainstTheClockAndBackToTheStage) {
    Enter(eBattleType::GoldDungeon);
    EXPECT_TRUE(dungeon.wayOut);
    EXPECT_EQ(BattleManager::GetBattleType(), eBattleType::GoldDungeon);
    EXPECT_LE(Parts().clock.iStageTimeLeft, 30);
    EXPECT_EQ(Parts().monsters.At(0).Stats().health, 200);
    const Vec3 hero = HeroOf().Position();
    EXPECT_GE(hero.y, 5);
    Smite();
    Step(1.2);
    EXPECT_EQ(dungeon.waves, (std::vector{1, 2}));
    Smite();
    Step(0.1);
    EXPECT_EQ(dungeon.won, 1);
    ASSERT_TRUE(Until(5, [] { return !Parts().flow.Decided(); }));
    EXPECT_EQ(BattleManager::GetBattleType(), eBattleType::Stage);
    EXPECT_EQ(Stage(), 107);
    EXPECT_EQ(Parts().monsters.Alive(), DataHandler::Const->waveMonsterCount);
    EXPECT_EQ(dungeon.won + dungeon.lost, 1);
}

TEST_F(DungeonTest, ALossIsTheDungeonsAlone) {
    Enter(eBattleType::GoldDungeon);
    Parts().clock.iStageTimeLeft = 1;
    Step(1.2);
    EXPECT_EQ(dungeon.lost, 1);
    EXPECT_EQ(Stage(), 107);
    EXPECT_FALSE(PlayData().stageRepeat);
    ASSERT_TRUE(Until(6, [] { return !Parts().flow.Decided(); }));
    EXPECT_EQ(BattleManager::GetBattleType(), eBattleType::Stage);
}

TEST_F(DungeonTest, OneThatGoesOnWaitsForItsNextLevel) {
    dungeon.goesOn = true;
    info.wave = 1;
    DataHandler::dungeons.gold.row = info;
    Enter(eBattleType::GoldDungeon);
    Smite();
    Step(6);
    EXPECT_EQ(dungeon.won, 1);
    EXPECT_EQ(BattleManager::GetBattleType(), eBattleType::GoldDungeon);
    Enter(eBattleType::GoldDungeon, 3);
    EXPECT_EQ(Parts().monsters.At(0).Stats().health, 300);
}

TEST_F(DungeonTest, ALongFieldIsLeftAgain) {
    const float usual = BattleCamera::current->Clamp().Right();
    Enter(eBattleType::EnhanceStoneDungeon);
    EXPECT_GT(BattleCamera::current->Clamp().Right(), 900);
    EXPECT_EQ(Parts().monsters.At(0).Stats().health, 200 + 7) << "more with every wave";
    BattleManager::GoToStage(1, 7);
    ASSERT_TRUE(Until(5, [] { return !Parts().flow.Decided(); }));
    EXPECT_FLOAT_EQ(BattleCamera::current->Clamp().Right(), usual);
}

class SideModeTest : public CombatFixture {
protected:
    void SetUp() override {
        CombatFixture::SetUp();
        Arrive();
    }
    SideMode::Ended Note() {
        return [this](const SideResult& result) { results.push_back(result); };
    }
    // The screen of the mode has prepared the field.
    static void Begin(eBattleType type, SideMode& mode) {
        Parts().SetMode(type, mode);
        Parts().clock.Start(60);
        Parts().flow.Begin();
    }
    std::vector<SideResult> results;
};

TEST_F(SideModeTest, ADuelEndsWithTheFirstThatFalls) {
    ArenaMode arena(Parts(), Note());
    Begin(eBattleType::Pvp, arena);
    Hero& opponent = Parts().combat.opponent;
    opponent.SetStatus(Status(0, 1000), false);
    opponent.Enter({2, 0}, false);
    Arrive();
    Parts().combat.dispatch.Enemies().Strike({400});
    Parts().combat.dispatch.Enemies().Strike({600});
    HeroOf().LoseHealth(1'000'000);
    EXPECT_TRUE(BattleManager::Running()->combat.field.Paused());
    EXPECT_TRUE(InputCover::IsOn());
    EXPECT_TRUE(results.empty());
    Step(1.1);
    ASSERT_EQ(results.size(), 1u);
    EXPECT_TRUE(results[0].won);
    EXPECT_GE(results[0].damage.biBattleDmg, 1000);
    EXPECT_FALSE(InputCover::IsOn());
    Step(3);
    EXPECT_EQ(results.size(), 1u);
}

TEST_F(SideModeTest, BossesThatNeverDieCountTheirSteps) {
    DataHandler::guild.raidSteps = {{1, 0, 100}, {1, 0, 200}};
    DataHandler::arcade.bossHealths = {1000};
    for (const auto& [type, steps] : {std::pair{eBattleType::Sos, 2}, {eBattleType::Arcade, 0}}) {
        results.clear();
        Parts().SetBattleType(type);
        EndlessBossMode boss(Parts(), Note());
        Begin(type, boss);
        Monster& monster = MonsterAt(220, {5, 0});
        monster.SetProtection(Protection::Undying);
        Arrive();
        monster.TakeHit({50});
        monster.TakeHit({250});
        EXPECT_TRUE(monster.CanFight());
        Parts().clock.iStageTimeLeft = 1;
        Step(2.7);
        ASSERT_EQ(results.size(), 1u);
        EXPECT_EQ(results[0].iBattleStep, steps);
        EXPECT_EQ(results[0].damage.biBattleDmgBest, 250);
        Parts().monsters.Clear();
        Parts().Pause(false);
    }
}

TEST_F(SideModeTest, AFloorOfTheTower) {
    std::vector<int> waves;
    TowerMode tower(
        Parts(),
        [&](int wave, SpawnOrders& orders) {
            waves.push_back(wave);
            orders.push_back({{0, 25}, Status(0, 10)});
        },
        Note());
    Begin(eBattleType::Tower, tower);
    Parts().flow.BeginWaves(2);
    tower.SummonWave();
    for (int wave = 0; wave < 2; ++wave) {
        Arrive();
        Parts().combat.dispatch.Enemies().Strike({100});
    }
    Step(1.6);
    EXPECT_EQ(waves, (std::vector{1, 2}));
    ASSERT_EQ(results.size(), 1u);
    EXPECT_TRUE(results[0].won);
}

TEST_F(SideModeTest, WhoHearsTheResultMayEndTheMode) {
    auto owned = std::make_shared<int>();
    const std::weak_ptr<int> listener = owned;
    std::unique_ptr<ArenaMode> arena;
    SideMode::Ended end = [&, owned = std::move(owned)](const SideResult& result) {
        arena.reset();
        EXPECT_FALSE(listener.expired()) << "it is still being called";
        results.push_back(result);
    };
    arena = std::make_unique<ArenaMode>(Parts(), std::move(end));
    Begin(eBattleType::Pvp, *arena);
    HeroOf().LoseHealth(1'000'000);
    Step(1.1);
    ASSERT_EQ(results.size(), 1u);
    EXPECT_FALSE(results[0].won);
    EXPECT_EQ(BattleManager::GetBattleType(), eBattleType::Stage);
}

TEST_F(SideModeTest, WithoutItsModeABattleIsAStage) {
    {
        ArenaMode arena(Parts(), Note());
        Begin(eBattleType::Pvp, arena);
        EXPECT_EQ(BattleManager::GetBattleType(), eBattleType::Pvp);
    }
    EXPECT_EQ(BattleManager::GetBattleType(), eBattleType::Stage);
    Step(3);
}

class NightTest : public SideModeTest {
protected:
    // Every row sends so many monsters, a second after the last one.
    static void Rows(const std::vector<int>& counts) {
        std::vector<dHordeNightArea> rows;
        for (int count : counts)
            rows.push_back({.sid = 1,
                            .spawnTime = 10'000 * int(rows.size()),
                            .monsterCount = count,
                            .monsterKinds = 1 + int(rows.size()) % 2,
                            .respawnOffset = 1,
                            .hp = 10});
        DataHandler::LoadHordeNightArea(rows);
        DataHandler::LoadHordeNight({{1, 0, eSelectionKinds::None},
                                     {2, 3, eSelectionKinds::None},
                                     {3, 4, eSelectionKinds::buff},
                                     {4, 99, eSelectionKinds::None}});
    }
};

TEST_F(NightTest, RowsComeAndKillsBringCards) {
    Rows({3, 4, 1});
    std::vector<eSelectionKinds> cards;
    NightMode night(
        Parts(), 1, 60, [&](eSelectionKinds kind) { cards.push_back(kind); }, Note());
    Begin(eBattleType::HordeNight, night);
    night.SetHordeNightStart();
    Step(0.95);
    EXPECT_EQ(Parts().monsters.Alive(), 3);
    Parts().combat.dispatch.Enemies().Strike({1000});
    EXPECT_EQ(night.Level(), 2);
    EXPECT_TRUE(cards.empty());
    Step(1);
    EXPECT_EQ(Parts().monsters.Alive(), 4);
    Parts().combat.dispatch.Enemies().Strike({1000});
    EXPECT_EQ(night.Level(), 3);
    EXPECT_EQ(cards, std::vector{eSelectionKinds::buff});
    EXPECT_EQ(Time::Scale(), 0) << "while the player chooses";
    night.PauseHordeNight(false);
    EXPECT_EQ(Time::Scale(), 1);
    Step(2);
    EXPECT_TRUE(results.empty());
    Parts().combat.dispatch.Enemies().Strike({1000});
    Step(0.1);
    ASSERT_EQ(results.size(), 1u) << "nobody is left";
    EXPECT_EQ(night.Kills(), 8);
}

TEST_F(NightTest, AFullFieldHoldsTheNextRowBack) {
    Rows({50, 50, 1});
    NightMode night(Parts(), 1, 60, {}, Note());
    Begin(eBattleType::HordeNight, night);
    night.SetHordeNightStart();
    Step(6);
    EXPECT_EQ(Parts().monsters.Alive(), 100);
    night.StopTime(2);
    Step(0.9);
    Parts().monsters.At(0).TakeHit({1000});
    Step(1);
    EXPECT_EQ(Parts().monsters.Alive(), 99) << "time stands";
    Step(1.4);
    EXPECT_EQ(Parts().monsters.Alive(), 100);
}

TEST_F(NightTest, ItsGiftsEndWithIt) {
    Rows({1});
    const BigInt usual = HeroOf().Stats().defence;
    {
        NightMode night(Parts(), 1, 60, {}, Note());
        Begin(eBattleType::HordeNight, night);
        HeroOf().SetNightBonus(eEffectType::DefBase, 500);
        night.SetHordeNightStart();
        night.StopTime(5);
        Step(0.1);
        EXPECT_TRUE(Parts().combat.field.night.timeStopped);
        EXPECT_EQ(HeroOf().Stats().defence, usual + 500);
    }
    Step(0.1);
    EXPECT_EQ(HeroOf().Stats().defence, usual);
    EXPECT_FALSE(Parts().combat.field.night.timeStopped);
}

TEST_F(NightTest, SectionsTakeTurnsOnTheField) {
    std::vector<HordeNightWaveInfo> sections(6);
    sections[0].dWaveCount[5] = 20;
    sections[0].dWaveCount[9] = 30;
    sections[4].dWaveCount[7] = 50;
    const auto slots = [&](int section, int kind) {
        const SlotRange range = NightWaves::SlotsOf(sections, section, kind);
        return std::pair(range.first, range.count);
    };
    EXPECT_EQ(slots(0, 5), std::pair(0, 20));
    EXPECT_EQ(slots(0, 9), std::pair(20, 30));
    EXPECT_EQ(slots(4, 7), std::pair(0, 50));
    EXPECT_EQ(slots(1, 7), std::pair(0, 0));
    EXPECT_EQ(slots(9, 7), std::pair(0, 0));
}

}  // namespace
