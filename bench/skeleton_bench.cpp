// A full field of figures. SkeletonClocks advances their animations and sends the events, SkeletonPoses poses
// and draws them.

#include <benchmark/benchmark.h>

#include "bench/counting_painter.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_view.h"

namespace {

constexpr int FieldSize = 222;

// Returns figures of which a third stand, a third walk and a third attack.
std::vector<SkeletonView*> FillField(bool knights = false) {
    constexpr int knight = 35, kinds = 36;
    World::Reset();
    SkeletonData::DrawAllParts();  // Only loads the figures here, as there is no graphics device.
    std::vector<SkeletonView*> figures;
    for (int i = 0; i < FieldSize; ++i) {
        auto* figure = World::SceneRoot()->AddChild("monster")->Add<SkeletonView>();
        figure->SetData(SkeletonData::Load("mon/" + std::to_string(knights ? knight : 1 + i % kinds)));
        constexpr const char* clips[] = {"idle", "move", "attack"};
        figure->Play(clips[i % 3], true);
        figure->onEvent = [](int event) { benchmark::DoNotOptimize(event); };
        figures.push_back(figure);
    }
    return figures;
}

void SkeletonClocks(benchmark::State& state) {
    FillField();
    for (auto _ : state) SkeletonView::StepAll(1 / 60.f, 1 / 60.f);
    World::Reset();
}
BENCHMARK(SkeletonClocks)->Unit(benchmark::kMicrosecond);

void SkeletonPoses(benchmark::State& state) {
    const auto figures = FillField(state.range(0));
    CountingPainter warmUp, painter;
    for (SkeletonView* figure : figures) figure->Draw(warmUp);  // Draws their parts before the measurement.
    for (auto _ : state) {
        state.PauseTiming();
        SkeletonView::StepAll(1 / 60.f, 1 / 60.f);
        state.ResumeTiming();
        for (SkeletonView* figure : figures) figure->Draw(painter);
    }
    state.counters["vertices"] =
        benchmark::Counter(double(painter.vertices), benchmark::Counter::kAvgIterations);
    World::Reset();
}
// The first run has nearly all kinds of monsters, the second one only knights, which have the most bones and
// slots.
BENCHMARK(SkeletonPoses)->ArgName("knights")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void SkeletonLoad(benchmark::State& state) {
    for (auto _ : state) {
        SkeletonData::Open("content/skeletons", "");
        for (int i = 1; i <= 36; ++i)
            benchmark::DoNotOptimize(SkeletonData::Load("mon/" + std::to_string(i)));
    }
}
BENCHMARK(SkeletonLoad)->Unit(benchmark::kMillisecond);

}  // namespace
