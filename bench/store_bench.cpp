#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "data/records/save_files.h"
#include "data/store/buff_mgr.h"
#include "data/store/goods.h"
#include "data/store/loading.h"
#include "tests/data/store/sample_answers.h"

namespace {

void Start() {
    UseSaves(std::make_unique<SaveStore>(""));
    SaveFiles::SetServer(1);
    DataHandler::ResetAll();
}

// Both answers, step by step. A step shares its frame with the loading screen, so the slowest one counts too.
void StoreLoad(benchmark::State& state) {
    double slowest = 0;
    for (auto _ : state) {
        state.PauseTiming();
        Start();
        nSystemData system = SampleSystem();
        nPlayData play = SamplePlay();
        state.ResumeTiming();
        auto run = [&](auto& steps, auto& answer) {
            for (auto step : steps) {
                const auto before = std::chrono::steady_clock::now();
                step(answer);
                const std::chrono::duration<double, std::milli> took =
                    std::chrono::steady_clock::now() - before;
                slowest = std::max(slowest, took.count());
            }
        };
        run(DataHandler::SystemSteps, system);
        run(DataHandler::PlaySteps, play);
    }
    state.counters["slowest_step_ms"] = slowest;
}
BENCHMARK(StoreLoad)->Unit(benchmark::kMillisecond);

void StoreAddGold(benchmark::State& state) {
    Start();
    LoadSamples(SampleSystem(), SamplePlay());
    for (auto _ : state) DataHandler::AddGold(eGoodsGetUse::Stage, 1);
}
BENCHMARK(StoreAddGold)->Unit(benchmark::kMicrosecond);

void TotalsOfEverything(benchmark::State& state) {
    Start();
    LoadSamples(SampleSystem(), SamplePlay());
    for (auto _ : state) BuffMgr::Instance.CalcAllStat();
}
BENCHMARK(TotalsOfEverything)->Unit(benchmark::kMicrosecond);

void TotalsAfterOneChange(benchmark::State& state) {
    Start();
    LoadSamples(SampleSystem(), SamplePlay());
    int64_t value = 0;
    for (auto _ : state) BuffMgr::Instance.SetTreasure(eEffectType::AtkBuff, ++value, true);
}
BENCHMARK(TotalsAfterOneChange)->Unit(benchmark::kMicrosecond);

}  // namespace
