// The bag with a thousand pieces of armor, over the running fight. That is more than a player can own, so no
// list of the game is longer.

#include <benchmark/benchmark.h>

#include <iostream>

#include "bench/at_pace.h"
#include "bench/prepare_game.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"
#include "server/goods.h"
#include "tools/drive/script.h"
#include "tools/drive/start.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/screens/screens.h"

namespace {

void GiveArmor(Player& player) {
    constexpr int highestLevel = 28;
    for (int n = 0; n < 1000; ++n) Grant(player, GoodsType::Armor, n % highestLevel + 1, 1);
}

// Steps the game and prepares the drawing data, without the work of the graphics card.
void Frame() {
    GameLoop::StepVirtual(1 / 60.);
    benchmark::DoNotOptimize(&Renderer::BuildFrame());
}

void OpenArmor() {
    Screens::Open("Bag", {.jump = eMoveType::Armor});
}

// Measures the first opening in a game, from the tap to the first frame. Most of the time goes into drawing
// new letters.
void BagOpens(benchmark::State& state) {
    const auto open = [] {
        OpenArmor();
        Frame();
    };
    for (auto _ : state) state.SetIterationTime(FramesAtPace(1, open).front());
}

void BagOpensAgain(benchmark::State& state) {
    OpenArmor();
    Frame();
    Screens::ForceClose("Bag");
    GameLoop::StepVirtual(1);
    BagOpens(state);
}

// Scrolls by one line of tiles in every frame, as after a quick swipe.
void BagScrolls(benchmark::State& state) {
    OpenArmor();
    GameLoop::StepVirtual(1);
    SelectableList& list = *World::Find("armor/shelf")->Get<SelectableList>();
    constexpr float lineHeight = 122;  // Points, with the gap to the next line.
    MeasureAtPace(state, [&list] {
        list.SetOffset(list.Offset() + lineHeight);
        Frame();
    });
}

template <void (*Measure)(benchmark::State&)>
void WithFullBag(benchmark::State& state) {
    ClientOptions options = PrepareGame(720);
    options.headStart.edit = GiveArmor;
    GameClient client;
    Script script(std::cerr);
    if (std::string error; !StartGame(client, options, {.enter = true}, script, error))
        return state.SkipWithError(error.c_str());
    GameLoop::StepVirtual(2);
    Renderer::DrawFrame();
    Measure(state);
}

void Once(benchmark::internal::Benchmark* bench) {
    bench->UseManualTime()->Iterations(1)->Unit(benchmark::kMicrosecond);
}

// Each repetition is a game of its own.
BENCHMARK(WithFullBag<BagOpens>)->Name("BagOpens")->Apply(Once)->Repetitions(5);
BENCHMARK(WithFullBag<BagOpensAgain>)->Name("BagOpensAgain")->Apply(Once)->Repetitions(5);
BENCHMARK(WithFullBag<BagScrolls>)->Name("BagScrolls")->Apply(AtPace)->Repetitions(5);

}  // namespace
