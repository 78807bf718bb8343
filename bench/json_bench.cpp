/*
 * Builds one fixed answer of 20,000 rows and times three jobs on it: parsing its text with a
 * handler that keeps nothing, reading that text into structs, and writing the structs as text.
 * Both reading benchmarks make the same text before their timed loop, so their times can be
 * compared. Count then turns each run into a rate of bytes.
 */
#include <benchmark/benchmark.h>
#include <rapidjson/reader.h>

#include "engine/base/json.h"

// Reading and writing a large answer, beside what the JSON library takes to do nothing with it.
namespace {

struct Row {
    int id = 0, lv = 0, kind = 0;
    std::string name;
    BigInt price;
    DateTime lastTime;
    float rate = 0;
    bool open = false;
    std::vector<int> extras;
    FIELDS(id, lv, kind, name, price, lastTime, rate, open, extras)
};

struct Answer {
    std::vector<Row> rows;
    FIELDS(rows)
};

const Answer& TheAnswer() {
    static const Answer answer = [] {
        Answer made;
        for (int i = 0; i < 20000; i++) {
            Row& row = made.rows.emplace_back();
            row.id = 1000 + i;
            row.lv = i % 50;
            row.name = "row_name_" + std::to_string(i);
            // The product starts from a BigInt to stay out of int, which 1'000'000'007 * 3 would
            // already overflow.
            row.price = BigInt(i) * 1'000'000'007 * i;
            // The remainders keep each date valid, as every month has 28 days: row 27 gets month
            // 4, day 28, hour 3.
            row.lastTime = DateTime(2024, 1 + i % 12, 1 + i % 28, i % 24);
            row.rate = static_cast<float>(i) / 8;
            row.extras = {i, -1, 3};
        }
        return made;
    }();
    return answer;
}

void Count(benchmark::State& state, const std::string& text) {
    // Call this after the loop: only then is iterations() complete, and JsonWrite's text is empty
    // before.
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}

void JsonLibraryAlone(benchmark::State& state) {
    const std::string text = Json::Write(TheAnswer());
    for (auto _ : state) {
        // A stream keeps its read position, so each pass needs a new one.
        rapidjson::StringStream stream(text.c_str());
        rapidjson::BaseReaderHandler<> nothing;
        benchmark::DoNotOptimize(rapidjson::Reader().Parse(stream, nothing));
    }
    Count(state, text);
}
BENCHMARK(JsonLibraryAlone)->Unit(benchmark::kMillisecond);

void JsonRead(benchmark::State& state) {
    const std::string text = Json::Write(TheAnswer());
    for (auto _ : state) benchmark::DoNotOptimize(Json::Read<Answer>(text));
    Count(state, text);
}
BENCHMARK(JsonRead)->Unit(benchmark::kMillisecond);

void JsonWrite(benchmark::State& state) {
    std::string text;
    for (auto _ : state) text = Json::Write(TheAnswer());
    Count(state, text);
}
BENCHMARK(JsonWrite)->Unit(benchmark::kMillisecond);

}  // namespace
