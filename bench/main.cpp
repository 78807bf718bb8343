#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <cstdio>
#include <string>
#include <string_view>

// Runs what the other files of this folder register and prints one line a figure: its name, the number, the
// unit.

namespace {

class Lines : public benchmark::BenchmarkReporter {
public:
    bool ReportContext(const Context&) override { return true; }
    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (run.error_occurred) {
                fmt::print(stderr, "{}: {}\n", run.benchmark_name(), run.error_message);
                failed = true;
                continue;
            }
            Print(run.benchmark_name(), run.GetAdjustedRealTime(),
                  benchmark::GetTimeUnitString(run.time_unit));
            for (auto& [name, counter] : run.counters)
                Print(run.benchmark_name() + "." + name, counter.value, "");
        }
        std::fflush(stdout);
    }
    bool failed = false;

private:
    static void Print(std::string_view name, double number, std::string_view unit) {
        std::string figure = number >= 1000 ? fmt::format("{:.0f}", number) : fmt::format("{:.4g}", number);
        fmt::print("{} {}{}{}\n", name, figure, unit.empty() ? "" : " ", unit);
    }
};

}  // namespace

int main(int count, char** arguments) {
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 2;
    Lines lines;
    benchmark::RunSpecifiedBenchmarks(&lines);
    return lines.failed ? 1 : 0;
}
