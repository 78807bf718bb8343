#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "data/records/save_files.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "server/tables/master_tables.h"
#include "store/changes.h"
#include "store/families/goods.h"
#include "store/upkeep/loading.h"
#include "tests/store/sample_answers.h"

namespace {

// Returns the game's own master tables.
const nSystemData& System() {
    static const nSystemData data = [] {
        std::string error;
        auto tables = MasterTables::Load("content/tables", Clock::UtcNow(), error);
        if (tables) return tables->Data();
        Log::Error("Measures with built-in tables, as content/tables can't be read: {}", error);
        return SampleSystem();
    }();
    return data;
}

// Returns a player who has all weapons, treasures, pets, books and skills of the master tables, and 300 caps.
const nPlayData& Play() {
    static const nPlayData data = [] {
        nPlayData play = SamplePlay();
        auto giveAll = [](const auto& rows, auto& holdings) {
            constexpr int copies = 9;
            holdings.emplace();
            if (rows)
                for (auto& row : *rows) holdings->emplace_back(row.id, copies);
        };
        giveAll(System().sysGearWeapon, play.playGearWeapon);
        giveAll(System().sysGearTreasure, play.playGearTreasure);
        giveAll(System().sysPet, play.playPet);
        giveAll(System().sysBook, play.playBook);
        giveAll(System().sysCharSkillActive, play.playCharSkillActive);
        giveAll(System().sysCharSkillPassive, play.playCharSkillPassive);
        for (int id = 1; id <= 300; id++)
            play.playArmorCap->push_back({.id = id, .type = GoodsType::ArmorCap, .lv = id % 30 + 1});
        return play;
    }();
    return data;
}

void ResetStore() {
    UseSaves(std::make_unique<SaveStore>(""));  // Without a folder, no files are written.
    SaveFiles::SetServer(1);
    DataHandler::ResetAll();
}

// Loads the tables and the player step by step. A step shares its frame with the loading screen, so the
// slowest one counts, too. Each step counts by its best run, which other programs disturb least.
void StoreLoad(benchmark::State& state) {
    std::vector<double> best(DataHandler::SystemDataSteps.size() + DataHandler::PlayDataSteps.size(), 1e9);
    for (auto _ : state) {
        state.PauseTiming();
        ResetStore();
        nSystemData system = System();
        nPlayData play = Play();
        state.ResumeTiming();
        auto time = best.begin();
        auto run = [&](auto& steps, auto& answer) {
            for (auto step : steps) {
                const auto before = std::chrono::steady_clock::now();
                step(answer);
                const std::chrono::duration<double, std::milli> took =
                    std::chrono::steady_clock::now() - before;
                *time = std::min(*time, took.count());
                ++time;
            }
        };
        run(DataHandler::SystemDataSteps, system);
        run(DataHandler::PlayDataSteps, play);
    }
    state.counters["ms slowest step"] = *std::max_element(best.begin(), best.end());
}
BENCHMARK(StoreLoad)->Unit(benchmark::kMillisecond);

void StoreAddGold(benchmark::State& state) {
    ResetStore();
    LoadSamples(System(), Play());
    for (auto _ : state) DataHandler::AddGold(1);
}
BENCHMARK(StoreAddGold)->Unit(benchmark::kMicrosecond);

void StoreRefreshStrength(benchmark::State& state) {
    ResetStore();
    LoadSamples(System(), Play());
    for (auto _ : state) DataHandler::RefreshStrength();
}
BENCHMARK(StoreRefreshStrength)->Unit(benchmark::kMicrosecond);

}  // namespace
