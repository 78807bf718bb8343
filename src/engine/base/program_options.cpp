/*
 * Turns command line arguments into calls of each option's `set` function, and supplies ready-made
 * setters that store a text or a number. ReadOptions goes through the arguments once from left to
 * right, so options before a faulty one have already been applied when it returns an exit code.
 */
#include "engine/base/program_options.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>

#include "engine/base/text.h"

namespace {

// The setter keeps a reference, so the target must outlive it. The text is parsed as an int, which
// also limits what a uint64_t target can receive. An invalid text leaves the target unchanged.
template <class T>
std::function<bool(const std::string&)> MakeNumberSetter(T& target) {
    return [&target](const std::string& value) {
        int number = -1;
        if (!Text::ToInt(value, number) || number < 0) return false;
        target = static_cast<T>(number);
        return true;
    };
}

}  // namespace

std::function<bool(const std::string&)> ProgramOption::StoreText(std::string& target) {
    return [&target](const std::string& value) {
        target = value;
        return !value.empty();
    };
}
std::function<bool(const std::string&)> ProgramOption::StoreNumber(int& target) {
    return MakeNumberSetter(target);
}
std::function<bool(const std::string&)> ProgramOption::StoreNumber(uint64_t& target) {
    return MakeNumberSetter(target);
}

std::optional<int> ReadOptions(int count, char** arguments, std::string_view synopsis,
                               const std::vector<ProgramOption>& options, std::string_view footer) {
    const auto help = [&](std::FILE* out) {
        fmt::print(out, "{}\n", synopsis);
        for (const ProgramOption& option : options)
            fmt::print(out, "  {:<24} {}\n", fmt::format("{} {}", option.name, option.value), option.usage);
        fmt::print(out, "{}", footer);
    };
    // Index 0 is skipped, since it conventionally holds the program's name.
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        if (name == "--help") {
            help(stdout);
            return 0;
        }
        const auto option = std::ranges::find(options, name, &ProgramOption::name);
        std::string value;
        if (option != options.end() && !option->value.empty()) {
            ++i;
            // If the value is missing at the end of the line, `set` gets an empty text, which the
            // setters above reject.
            if (i < count) value = arguments[i];
        }
        if (option != options.end() && option->set(value)) continue;
        if (option == options.end())
            fmt::print(stderr, "There is no option {}.\n", name);
        else
            fmt::print(stderr, "\"{}\" won't do for {}.\n", value, name);
        help(stderr);
        return 2;
    }
    return {};
}
