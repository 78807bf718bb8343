// The whole game in quiet play, drawn off screen: what a frame costs in time, pixels and memory.

#include <benchmark/benchmark.h>
#include <unistd.h>

#include <fstream>
#include <iostream>

#include "bench/at_pace.h"
#include "bench/prepare_game.h"
#include "engine/draw/batch_painter.h"
#include "engine/draw/device_texture.h"
#include "engine/draw/graphics.h"
#include "tools/drive/script.h"
#include "tools/drive/start.h"
#include "ui/screens/screens.h"

namespace {

constexpr double Megabyte = 1 << 20;

// Half of the box around each triangle, as far as it lies within its clip: exact for upright rectangles.
double PixelsOf(const BatchPainter& frame, const BatchPainter::Batch& batch) {
    const auto vertices = frame.Vertices().subspan(size_t(batch.firstVertex));
    const auto indices = frame.Indices().subspan(size_t(batch.firstIndex), size_t(batch.indexCount));
    const auto length = [](std::initializer_list<float> places, int low, int high) {
        return std::max(0.f,
                        std::min(std::max(places), float(high)) - std::max(std::min(places), float(low)));
    };
    const auto [left, top, right, bottom] = batch.clip;
    double pixels = 0;
    for (size_t i = 0; i < indices.size(); i += 3) {
        const auto corner = [&](size_t n) { return vertices[size_t(indices[i + n])]; };
        const Vertex a = corner(0), b = corner(1), c = corner(2);
        pixels += length({a.x, b.x, c.x}, left, right) * length({a.y, b.y, c.y}, top, bottom) / 2;
    }
    return pixels;
}

// What a phone holds against the game: all that the system can't read again from a file. It includes what
// earlier rows have left behind, so this row is best run alone.
double OwnMegabytes() {
    double size = 0, resident = 0, fromFiles = 0;
    std::ifstream("/proc/self/statm") >> size >> resident >> fromFiles;
    return (resident - fromFiles) * static_cast<double>(sysconf(_SC_PAGESIZE)) / Megabyte;
}

void CountFrame(benchmark::State& state) {
    Graphics::DrawFrame();
    const BatchPainter& frame = Graphics::Build();
    double pixels = 0, blended = 0;
    for (const BatchPainter::Batch& batch : frame.Batches()) {
        const double covered = PixelsOf(frame, batch);
        pixels += covered;
        if (!batch.solid || !static_cast<const DeviceTexture*>(batch.texture)->Opaque()) blended += covered;
    }
    state.counters["pixels"] = pixels;
    state.counters["pixels blended"] = blended;
    state.counters["draw calls"] = static_cast<double>(frame.Batches().size());
    state.counters["MB of pictures"] = static_cast<double>(DeviceTexture::BytesOnDevice()) / Megabyte;
    state.counters["MB in all"] = OwnMegabytes();
}

bool EnterGame(GameClient& client, int height, benchmark::State& state) {
    const ClientOptions options = PrepareGame(height);
    Script script(std::cerr);
    if (std::string error; !StartGame(client, options, {.enter = true}, script, error)) {
        state.SkipWithError(error.c_str());
        return false;
    }
    GameLoop::StepVirtual(5);
    Graphics::DrawFrame();
    return true;
}

// The time is the processor's share: a frame's steps and its drawing data.
void GameAtPace(benchmark::State& state) {
    GameClient client;
    if (!EnterGame(client, static_cast<int>(state.range(0)), state)) return;
    MeasureAtPace(state, [] {
        GameLoop::StepVirtual(1 / 60.);
        benchmark::DoNotOptimize(Graphics::Build());
    });
    CountFrame(state);
}
BENCHMARK(GameAtPace)->ArgName("high")->Arg(720)->Arg(1080)->Apply(AtPace);

// The same share of a whole minute in which nobody touches the game, at the rate that it draws at.
void IdleMinute(benchmark::State& state) {
    GameClient client;
    if (!EnterGame(client, 720, state)) return;
    if (state.range(0)) Screens::Open("Sleep");
    const float frame = 1.f / static_cast<float>(GameLoop::Rate());
    for (auto _ : state)
        for (int i = 0; i < 60 * GameLoop::Rate(); ++i) {
            GameLoop::StepVirtual(frame, frame);
            benchmark::DoNotOptimize(Graphics::Build());
        }
    CountFrame(state);
}
BENCHMARK(IdleMinute)->ArgName("asleep")->Arg(0)->Arg(1)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
