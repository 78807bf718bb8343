// The full field: as many monsters as there is room for fight the hero at once.

#include <benchmark/benchmark.h>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "bench/at_pace.h"
#include "bench/counting_painter.h"
#include "combat/fighters/hero.h"
#include "combat/skills/cast.h"
#include "data/store/pets.h"
#include "data/store/robots.h"
#include "data/store/skills.h"
#include "data/store/stages.h"
#include "engine/base/random.h"
#include "engine/draw/batch_painter.h"
#include "engine/draw/graphics.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_view.h"
#include "tests/battle/battle_scene.h"
#include "tests/engine/scene/allocations.h"

namespace {

constexpr double frame = 1 / 60.;

FighterStatus StrongHero() {
    return {.attack = 1000,
            .health = BigInt::PowerOfTen(30),
            .defence = 100,
            .criticalRate = 200'000,
            .criticalDamage = 1'500'000,
            .moveSpeed = 1'000'000,
            .attackSpeed = 1'000'000,
            .range = 3};
}

// Monsters that neither fall nor kill, and all strike.
void FillField() {
    OpenBattle("content");
    BattleManager::BeginStages();
    for (int i = 0; i < 150; ++i) World::Step(frame);  // the first wave is coming
    Battle& battle = BattleManager::Field();
    battle.flow.clock.Start(1'000'000);
    battle.monsters.Clear();
    const FighterStatus strong{.attack = 1,
                               .health = BigInt::PowerOfTen(30),
                               .defence = 100,
                               .moveSpeed = 350'000,
                               .attackSpeed = 1'000'000,
                               .range = 2,
                               .sight = 1e8f};
    battle.hero.SetStatus(StrongHero(), false);
    for (int i = 0; i < Battlefield::Monsters; ++i)
        battle.monsters.Summon({.row = DataHandler::GetMonster(1 + i / 100),
                                .slots = {i, 1},
                                .status = strong,
                                .position = {Dice().Float(-15, 15), Dice().Float(-10, 8)}});
    for (int i = 0; i < 300; ++i) World::Step(frame);
}

// Times one part of a frame. Nothing of it may ask for memory.
template <class Part>
void Measure(benchmark::State& state, const Part& part) {
    size_t asked = 0;
    for (auto _ : state) {
        const size_t before = Allocations();
        part();
        asked += Allocations() - before;
    }
    state.counters["allocations"] = static_cast<double>(asked);
}

void BattleFrame(benchmark::State& state) {
    FillField();
    Measure(state, [] { World::Step(frame); });
    state.counters["monsters"] = BattleManager::Field().monsters.Alive();
    CloseBattle();
}
BENCHMARK(BattleFrame)->Unit(benchmark::kMicrosecond)->MinTime(2);

// The same field under the four rarest skills, without a break, with ten summoned fighters and all
// companions.
void BattleFrameWithSkills(benchmark::State& state) {
    FillField();
    Combat& combat = BattleManager::Field().combat;
    for (int slot = 0; slot < 3; ++slot) {
        DataHandler::AddPet(slot + 1, 1);
        DataHandler::EditPetPreset(0, slot, slot + 1);
    }
    DataHandler::SetPlayRobot(1, {.type = 1, .lv = 12, .have = true});
    for (int slot = 0; slot < 4; ++slot) DataHandler::EditSkillPreset(0, slot, 21 + slot);
    combat.skills.ToggleAutomatic();
    combat.hero.SetStatus(StrongHero(), false);
    {
        // No hero has so many: each comes from a cast of its own.
        constexpr int jelly = 10;
        const SkillLibrary library("content/skills");
        Object& parent = *World::Root()->AddChild("summons");
        SoundPool voices(parent, 1);
        SkillSounds sounds(library.Find(jelly)->sounds, voices);
        std::list<Cast> casts;
        while (casts.size() < 10)
            casts.emplace_back(combat, Side::Friendly, *library.Find(jelly), parent, sounds);
        const SkillPower power(*DataHandler::GetSkillActive(jelly), {});
        const auto step = [&] {
            combat.skills.SlotsOf(Side::Friendly).ReadyAll();
            for (Cast& cast : casts) {
                if (!cast.Playing()) cast.Start(power, 0, combat.hero);
                cast.Step(float(frame));
            }
            World::Step(frame);
        };
        for (int i = 0; i < 1200; ++i) step();
        Measure(state, step);
    }
    state.counters["monsters"] = BattleManager::Field().monsters.Alive();
    CloseBattle();
}
BENCHMARK(BattleFrameWithSkills)->Unit(benchmark::kMicrosecond)->MinTime(2);

void BattlePoses(benchmark::State& state) {
    FillField();
    SkeletonData::Prepare();
    CountingPainter painter;
    const auto figures = World::Root()->All<SkeletonView>(false);
    for (SkeletonView* figure : figures) figure->Draw(painter);
    Measure(state, [&] {
        state.PauseTiming();
        World::Step(frame);
        state.ResumeTiming();
        for (SkeletonView* figure : figures) figure->Draw(painter);
    });
    CloseBattle();
}
BENCHMARK(BattlePoses)->Unit(benchmark::kMicrosecond);

// Poses and everything else that is seen, sorted and joined for the graphics card.
void BattleDrawing(benchmark::State& state) {
    FillField();
    SkeletonData::Prepare();
    for (int i = 0; i < 300; ++i) {
        World::Step(frame);
        Graphics::Build();
    }
    Measure(state, [&] {
        state.PauseTiming();
        World::Step(frame);
        state.ResumeTiming();
        benchmark::DoNotOptimize(Graphics::Build());
    });
    state.counters["draw calls"] = static_cast<double>(Graphics::Build().Batches().size());
    CloseBattle();
}
BENCHMARK(BattleDrawing)->Unit(benchmark::kMicrosecond);

// Steps and drawing data together.
void BattleAtPace(benchmark::State& state) {
    FillField();
    Graphics::Build();
    MeasureAtPace(state, [] {
        World::Step(frame);
        benchmark::DoNotOptimize(Graphics::Build());
    });
    CloseBattle();
}
BENCHMARK(BattleAtPace)->Apply(AtPace);

}  // namespace
