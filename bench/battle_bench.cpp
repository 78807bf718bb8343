// A fight on a full field: a monster in every slot attacks the hero.

#include <benchmark/benchmark.h>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "bench/at_pace.h"
#include "bench/play_frame.h"
#include "combat/fighters/hero.h"
#include "combat/skills/cast.h"
#include "engine/base/random.h"
#include "engine/draw/batch_painter.h"
#include "engine/draw/painter.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_view.h"
#include "store/families/pets.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "tests/battle/battle_scene.h"
#include "tests/engine/scene/allocations.h"

namespace {

constexpr double Frame = 1 / 60.;

BaseStats StrongHero() {
    return {.attack = 1000,
            .health = BigInt::PowerOfTen(30),
            .defense = 100,
            .criticalRate = 200'000,
            .criticalDamage = 1'500'000,
            .moveSpeed = 1'000'000,
            .attackSpeed = 1'000'000,
            .range = 3};
}

// Fills the field with monsters that all attack, but neither die nor kill.
void FillField(const char* scene = "field") {
    constexpr int seed = 7;
    constexpr bool pictures = true;
    OpenBattle("content", scene, seed, pictures);
    BattleManager::BeginStages();
    for (int i = 0; i < 150; ++i) World::Step(Frame);  // Until the first wave has appeared.
    Battle& battle = BattleManager::CurrentBattle();
    battle.flow.clock.Start(1'000'000);  // Seconds, so that the time never runs out.
    battle.monsters.Clear();
    const BaseStats strong{.attack = 1,
                           .health = BigInt::PowerOfTen(30),
                           .defense = 100,
                           .moveSpeed = 350'000,
                           .attackSpeed = 1'000'000,
                           .range = 2,
                           .sight = 1e8f};
    battle.hero.SetStatus(StrongHero());
    for (int i = 0; i < Battlefield::MonsterSlots; ++i)
        battle.monsters.Spawn({.row = DataHandler::GetMonster(1 + i / 100),
                               .slots = {i, 1},
                               .baseStats = strong,
                               .position = {GameRandom().Float(-15, 15), GameRandom().Float(-10, 8)}});
    for (int i = 0; i < 300; ++i) World::Step(Frame);
}

// Times one part of a frame, and counts its memory allocations. There should be none.
template <class Part>
void Measure(benchmark::State& state, const Part& part) {
    size_t allocations = 0;
    for (auto _ : state) {
        const size_t before = Allocations();
        part();
        allocations += Allocations() - before;
    }
    state.counters["allocations"] = double(allocations);
}

void BattleFrame(benchmark::State& state) {
    FillField();
    Measure(state, [] { World::Step(Frame); });
    state.counters["monsters"] = BattleManager::CurrentBattle().monsters.AliveCount();
    CloseBattle();
}
BENCHMARK(BattleFrame)->Unit(benchmark::kMicrosecond)->MinTime(2);

// The same field under the four rarest skills, with ten summoned fighters and all companions.
class SkilledField {
public:
    SkilledField() {
        for (int slot = 0; slot < 3; ++slot) {
            DataHandler::AddPet(slot + 1, 1);
            DataHandler::FillPetSlot(0, slot, slot + 1);
        }
        DataHandler::SetRobotState({.type = 1, .lv = 12, .have = true});
        for (int slot = 0; slot < 4; ++slot) DataHandler::FillSkillSlot(0, slot, 21 + slot);
        combat_.skills.ToggleAutomatic();
        combat_.hero.SetStatus(StrongHero());
        // One hero can't summon ten fighters, so each comes from a cast of its own.
        while (casts_.size() < 10)
            casts_.emplace_back(combat_, Side::Friendly, *library_.Find(JellySkill), parent_, sounds_);
        for (int i = 0; i < 1200; ++i) Step(true);
    }

    void Step(bool ignoreCooldowns) {
        if (ignoreCooldowns) combat_.skills.SlotsOf(Side::Friendly).ResetCooldowns();
        for (Cast& cast : casts_) {
            if (!cast.IsPlaying()) cast.Start(power_, 0, combat_.hero);
            cast.Step(float(Frame));
        }
        World::Step(Frame);
    }

private:
    static constexpr int JellySkill = 10;
    Combat& combat_ = BattleManager::CurrentBattle().combat;
    const SkillLibrary library_{"content/skills"};
    Object& parent_ = *World::SceneRoot()->AddChild("summons");
    SoundPool voices_{parent_, 1};
    SkillSounds sounds_{library_.Find(JellySkill)->sounds, voices_};
    const SkillPower power_{*DataHandler::GetSkillActive(JellySkill), {}};
    std::list<Cast> casts_;
};

void BattleFrameWithSkills(benchmark::State& state) {
    FillField();
    {
        SkilledField field;
        Measure(state, [&] { field.Step(true); });
    }
    state.counters["monsters"] = BattleManager::CurrentBattle().monsters.AliveCount();
    CloseBattle();
}
BENCHMARK(BattleFrameWithSkills)->Unit(benchmark::kMicrosecond)->MinTime(2);

class IdlePainter : public Painter {
public:
    IdlePainter() { pointSize_ = 0.01f; }  // The size of a layout point in the world.
    void DrawTriangles(const Texture&, std::span<const Vertex> vertices, std::span<const uint16_t>,
                       Blend) override {
        benchmark::DoNotOptimize(vertices.data());
    }
    void PushClip(const Matrix&, Rect) override {}
    void PopClip() override {}
};

// Times only the figures: computing their poses and vertices.
void BattlePoses(benchmark::State& state) {
    FillField();
    IdlePainter painter;
    const auto figures = World::SceneRoot()->GetAll<SkeletonView>(false);
    for (SkeletonView* figure : figures) figure->Draw(painter);
    Measure(state, [&] {
        state.PauseTiming();
        World::Step(Frame);
        state.ResumeTiming();
        for (SkeletonView* figure : figures) figure->Draw(painter);
    });
    CloseBattle();
}
BENCHMARK(BattlePoses)->Unit(benchmark::kMicrosecond);

// Makes the drawing data of a frame: all that is seen, sorted and joined for the graphics card.
void BattleDrawing(benchmark::State& state) {
    FillField();
    for (int i = 0; i < 300; ++i) {
        World::Step(Frame);
        Renderer::BuildFrame();
    }
    Measure(state, [&] {
        state.PauseTiming();
        World::Step(Frame);
        state.ResumeTiming();
        benchmark::DoNotOptimize(&Renderer::BuildFrame());
    });
    state.counters["draw calls"] = double(Renderer::BuildFrame().Batches().size());
    CloseBattle();
}
BENCHMARK(BattleDrawing)->Unit(benchmark::kMicrosecond);

// Steps and drawing data together, with the whole interface over the field.
void BattleAtPace(benchmark::State& state) {
    FillField("game");
    Renderer::BuildFrame();
    MeasureAtPace(state, [] {
        World::Step(Frame);
        benchmark::DoNotOptimize(&Renderer::BuildFrame());
    });
    CloseBattle();
}
BENCHMARK(BattleAtPace)->Apply(AtPace);

// Steps and drawing data on a SkilledField: first with the skills' usual cooldowns, then without any.
void BattleWithSkillsAtPace(benchmark::State& state) {
    FillField("game");
    DrawCalls calls;
    {
        SkilledField field;
        MeasureAtPace(state, [&] {
            field.Step(state.range(0) != 0);
            calls.Note(Renderer::BuildFrame());
        });
    }
    calls.Report(state);
    CloseBattle();
}
BENCHMARK(BattleWithSkillsAtPace)->ArgName("nonstop")->Arg(0)->Arg(1)->Apply(AtPace);

}  // namespace
