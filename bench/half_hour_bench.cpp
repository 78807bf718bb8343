// Plays for half an hour as a rich player who uses everything.

#include <SDL.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <iostream>
#include <sstream>

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "bench/at_pace.h"
#include "bench/prepare_game.h"
#include "engine/draw/batch_painter.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"
#include "store/families/goods.h"
#include "tools/drive/player/sensible_player.h"
#include "tools/drive/script.h"
#include "tools/drive/start.h"

namespace {

constexpr double MaxFrameSeconds = 0.004;

// Measures how long it takes to calculate the steps and the triangles of each frame of a fight.
class FrameMeter : public Component {
public:
    void Started() override { Begin(); }
    void LateFrame() override {
        const double steps = ThreadSeconds() - start_;
        World::Post([meter = Ref<FrameMeter>(this), steps] {
            if (meter) meter->End(steps);
        });
    }

    int frames = 0, slow = 0;
    double slowest = 0;

private:
    void Begin() { start_ = ThreadSeconds(); }
    void End(double steps) {
        const double before = ThreadSeconds();
        benchmark::DoNotOptimize(&Renderer::BuildFrame(true));
        const double total = steps + ThreadSeconds() - before;
        // Once a second the player gets gold for thousands of levels.
        if (frames++ % 60 == 0) DataHandler::AddGold(BigInt::PowerOfTen(12));
        if (BattleManager::CurrentBattle().flow.IsFighting()) {
            slow += total > MaxFrameSeconds;
            slowest = std::max(slowest, total);
        }
        Begin();
    }

    double start_ = 0;
};

// The reported time is that of the slowest frame.
void HalfHour(benchmark::State& state) {
    ClientOptions options = PrepareGame(720);
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    options.game.sound = true;  // Otherwise each sound is made in the frame that first needs it.
    options.headStart = {.rich = true, .stage = 1950};
    GameClient client;
    std::ostringstream output;
    Script script(output);
    if (std::string error; !StartGame(client, options, {.enter = true}, script, error))
        return state.SkipWithError(error.c_str());
    Renderer::DrawFrame();
    auto* meter = World::PersistentRoot()->AddChild("meter")->Add<FrameMeter>();
    for (auto _ : state) {
        SensiblePlayer(output).Play(30);
        state.SetIterationTime(meter->slowest);
    }
    state.counters["frames over 4 ms"] = meter->slow;
    meter->object->Destroy();
}
BENCHMARK(HalfHour)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
