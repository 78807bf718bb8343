#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <thread>
#include <vector>

// The processor time of this thread, which other programs don't lengthen.
inline double ThreadSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// Plays `count` frames as a phone does, `rate` a second. Without the pauses between them, warm caches would
// make the frames faster than in play. Returns the processor seconds that each frame took, in ascending
// order.
template <class Frame>
std::vector<double> FramesAtPace(int count, const Frame& frame, int rate = 60) {
    std::vector<double> costs;
    for (int i = 0; i < count; ++i) {
        const auto start = std::chrono::steady_clock::now();
        const double before = ThreadSeconds();
        frame();
        costs.push_back(ThreadSeconds() - before);
        std::this_thread::sleep_until(start + std::chrono::microseconds(1'000'000 / rate));
    }
    std::ranges::sort(costs);
    return costs;
}

// Plays three seconds and reports the median frame's time. The benchmark must be registered with
// ->Apply(AtPace).
template <class Frame>
void MeasureAtPace(benchmark::State& state, const Frame& frame) {
    for (auto _ : state) state.SetIterationTime(FramesAtPace(181, frame)[90]);
}

inline void AtPace(benchmark::internal::Benchmark* bench) {
    bench->UseManualTime()->Iterations(1)->Unit(benchmark::kMicrosecond);
}
