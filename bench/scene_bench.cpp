// Measures how long the game's scene takes to load, with all the screen files that it includes.

#include <benchmark/benchmark.h>

#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"

namespace {

const std::string Content = GameLoop::FindContentFolder();

Object* LoadGame() {
    Object* scene = World::SceneRoot()->AddChild("scene");
    scene->SetActive(false);
    return ScreenFile::Load("game", scene);
}

void Measure(benchmark::State& state, bool readAgain) {
    GameSettings settings;
    settings.contentFolder = Content;
    settings.window = settings.pictures = settings.sound = false;
    std::string error;
    if (!GameLoop::Open(settings, error)) return state.SkipWithError(error.c_str());
    state.counters["components"] = double(LoadGame()->GetAll<Component>().size());
    for (auto _ : state) {
        state.PauseTiming();
        World::Reset();
        if (readAgain) ScreenFile::SetFolder(Content);  // Forgets the files that were read.
        state.ResumeTiming();
        benchmark::DoNotOptimize(LoadGame());
    }
    GameLoop::Close();
}

// Reads, checks and builds the scene.
void SceneLoad(benchmark::State& state) {
    Measure(state, true);
}
BENCHMARK(SceneLoad)->Unit(benchmark::kMillisecond);

// Builds the scene again from the files that were read.
void SceneBuild(benchmark::State& state) {
    Measure(state, false);
}
BENCHMARK(SceneBuild)->Unit(benchmark::kMillisecond);

}  // namespace
