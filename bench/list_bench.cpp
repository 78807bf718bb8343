/*
 * Times a long list in a game that runs without window, pictures or sound. The library calls SetUp
 * and TearDown around each run, outside the timed loop, so every run starts with a newly opened
 * game and an empty canvas. Both benchmarks get their list from the fixture's Open(), one inside
 * its loop and the other before it.
 */
#include <benchmark/benchmark.h>

#include "data/records/goods.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/gauge_tile.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/selectable_list.h"

namespace {

// A list of a thousand tiles, each with a bar.
class ListBench : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override {
        GameSettings settings;
        settings.contentFolder = GameLoop::FindContentFolder();
        settings.window = settings.pictures = settings.sound = false;
        std::string error;
        GameLoop::Open(settings, error);
        canvas = World::SceneRoot()->AddChild("canvas");
        canvas->Add<Canvas>();
    }
    void TearDown(benchmark::State&) override { GameLoop::Close(); }

protected:
    SelectableList& Open() {
        SelectableList& list = *ScreenFile::MakeFromTemplate("GaugeList", canvas)->Get<SelectableList>();
        list.Show<GaugeTile>(1000, [](GaugeTile& tile, int n) {
            // The remainders vary the tiles: tile 13 gets 7 here and level 13, stays unchecked,
            // and passes 6 and 5 to its gauge.
            tile.SetGoodsRarity(GoodsType::ArmorVest, 0, n % 7 + 1, 1);
            tile.SetLevel(n);
            tile.SetMarks({.checked = n % 5 == 0});
            tile.gauge->SetCount(n % 7, 5);
        });
        World::Step(1 / 60.);
        return list;
    }
    Object* canvas = nullptr;
};

// Builds the list with its tiles, steps one frame and destroys the list.
BENCHMARK_DEFINE_F(ListBench, Open)(benchmark::State& state) {
    // Without Destroy(), lists would pile up under the canvas and later iterations would step them
    // too.
    for (auto _ : state) Open().object->Destroy();
}

// Scrolls by two lines of tiles each frame, as after a fling.
BENCHMARK_DEFINE_F(ListBench, Scroll)(benchmark::State& state) {
    constexpr float twoLines = 292;
    SelectableList& list = Open();
    for (auto _ : state) {
        const float next = list.Offset() + twoLines;
        // Starting over at the end keeps the list moving for any number of iterations: with a
        // MaxOffset() of 1000, the offsets go 292, 584, 876, 0.
        list.SetOffset(next > list.MaxOffset() ? 0 : next);
        World::Step(1 / 60.);
    }
}

BENCHMARK_REGISTER_F(ListBench, Open)->Unit(benchmark::kMicrosecond);
BENCHMARK_REGISTER_F(ListBench, Scroll)->Unit(benchmark::kMicrosecond);

}  // namespace
