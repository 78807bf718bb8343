#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <cstdio>
#include <filesystem>
#include <string>
#include <string_view>

#include "engine/game_loop.h"

// Runs the benchmarks that the other files of this folder register, and prints a line for each result: the
// benchmark's name, the number and the unit. Counters are named after their unit. If a benchmark is repeated,
// only the median is printed.

namespace {

// Older releases of the library have other names for a run's error.
template <class Run>
std::string ErrorOf(const Run& run) {
    if constexpr (requires { run.error_occurred; })
        return run.error_occurred ? run.error_message : "";
    else
        return run.skipped ? run.skip_message : "";
}

class LineReporter : public benchmark::BenchmarkReporter {
public:
    bool ReportContext(const Context&) override { return true; }
    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (const std::string error = ErrorOf(run); !error.empty()) {
                fmt::print(stderr, "{}: {}\n", run.benchmark_name(), error);
                failed = true;
                continue;
            }
            if (run.run_type == Run::RT_Aggregate ? run.aggregate_name != "median" : run.repetitions > 1)
                continue;
            const std::string name =
                run.run_name.function_name + (run.run_name.args.empty() ? "" : "/" + run.run_name.args);
            Print(name, run.GetAdjustedRealTime(), benchmark::GetTimeUnitString(run.time_unit));
            for (auto& [unit, counter] : run.counters) Print(name, counter.value, unit);
        }
        std::fflush(stdout);
    }
    bool failed = false;

private:
    static void Print(std::string_view name, double number, std::string_view unit) {
        const std::string text =
            number >= 1000 ? fmt::format("{:.0f}", number) : fmt::format("{:.4g}", number);
        fmt::print("{} {} {}\n", name, text, unit);
    }
};

}  // namespace

int main(int count, char** arguments) {
    if (count > 1 && std::string_view(arguments[1]) == "--help")
        fmt::print(
            "Measures frames, lists, loading, the server and more, and prints a line for each result.\n"
            "--benchmark_list_tests names all of them, --benchmark_filter=GameAtPace picks one.\n\n");
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 2;
    // The benchmarks read files by paths that begin with "content".
    if (const std::filesystem::path content = GameLoop::FindContentFolder(); !content.empty())
        std::filesystem::current_path(content.parent_path());
    LineReporter reporter;
    benchmark::RunSpecifiedBenchmarks(&reporter);
    return reporter.failed ? 1 : 0;
}
