// Measures the start from the tap on the game's icon to the fight, in real time.

#include <benchmark/benchmark.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <initializer_list>
#include <thread>

#include "bench/play_frame.h"
#include "bench/prepare_game.h"
#include "engine/base/save_store.h"
#include "engine/input/input.h"
#include "session/heartbeat.h"
#include "tools/drive/script.h"
#include "tools/drive/sight.h"
#include "ui/kit/input_cover.h"

namespace {

using Steady = std::chrono::steady_clock;

double SecondsSince(Steady::time_point start) {
    return std::chrono::duration<double>(Steady::now() - start).count();
}

void ShowFrame() {
    constexpr auto frameDuration = std::chrono::microseconds(1'000'000 / 60);
    const auto begin = Steady::now();
    PlayFrame();
    Saves().Advance(1 / 60.);
    std::this_thread::sleep_until(begin + frameDuration);
}

void TapWhenVisible(const std::string& path) {
    while (!Script::CanTap(path)) ShowFrame();
    Input::PressTouch(ScreenPosition(World::FindAll(path).front()));
    ShowFrame();
    Input::ReleaseTouch();
}

// Measures how long the player waits for the title, and after his last tap for the fight. He looks at the
// title for `secondsAtTitle` before he taps.
void Start(benchmark::State& state, const ClientOptions& options, double secondsAtTitle,
           std::initializer_list<const char*> taps) {
    Clock::UseDeviceClock();
    GameClient client;
    const auto iconTap = Steady::now();
    std::string error;
    if (!client.Start(options, error)) return state.SkipWithError(error.c_str());
    while (!Script::CanTap(*taps.begin())) ShowFrame();
    const double secondsToTitle = SecondsSince(iconTap);
    for (const auto titleShown = Steady::now(); SecondsSince(titleShown) < secondsAtTitle;) ShowFrame();
    for (const char* path : taps) TapWhenVisible(path);
    const auto lastTap = Steady::now();
    while (!Heartbeat::IsPlaying() || InputCover::IsOn()) ShowFrame();
    const double secondsToFight = SecondsSince(lastTap);
    state.SetIterationTime(secondsToTitle + secondsToFight);
    state.counters["s to the title"] = secondsToTitle;
    state.counters["s from the last tap to the fight"] = secondsToFight;
}

// The first start draws all pictures. The second one finds them and the saved player.
void Starts(benchmark::State& state) {
    ClientOptions options = PrepareGame(720);
    static const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / fmt::format("start_{}", getpid());
    options.game.dataFolder = folder;
    options.game.cacheFolder = folder / "cache";
    const bool again = state.range(0) != 0;
    for (auto _ : state)
        if (again)
            Start(state, options, 0, {"main/start"});
        else
            Start(state, options, 5,
                  {"terms/acceptAll", "terms/confirm", "main/firstStart", "serverChoice/confirm"});
    if (again) std::filesystem::remove_all(folder);
}
BENCHMARK(Starts)->Name("Start")->ArgName("again")->Arg(0)->Arg(1)->UseManualTime()->Iterations(1)->Unit(
    benchmark::kSecond);

}  // namespace
