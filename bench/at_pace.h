#pragma once

#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

// Times frames as a phone has them: sixty a second, with caches that have gone cold in between. For a
// benchmark that is registered with ->Apply(AtPace).
template <class Frame>
void MeasureAtPace(benchmark::State& state, const Frame& frame) {
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        frame();
        state.SetIterationTime(
            std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        std::this_thread::sleep_until(start + std::chrono::microseconds(1'000'000 / 60));
    }
}

inline void AtPace(benchmark::internal::Benchmark* row) {
    row->UseManualTime()->Iterations(180)->Unit(benchmark::kMicrosecond);
}
