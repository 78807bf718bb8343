#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// An option of a program's command line, such as "--size 1560x720".
struct ProgramOption {
    std::string_view name;
    std::string_view value;  // The value's name in the help, such as "FOLDER". Empty if there is no value.
    std::string_view usage;
    std::function<bool(const std::string& value)> set;  // Returns false for an invalid value.

    // These make functions for `set`. They accept a text that isn't empty, or a number that isn't negative.
    static std::function<bool(const std::string&)> StoreText(std::string& target);
    static std::function<bool(const std::string&)> StoreNumber(int& target);
    static std::function<bool(const std::string&)> StoreNumber(uint64_t& target);
};

// Parses the command line and calls `set` of each option in it. Returns an exit code if the program should
// end, after an error or after "--help". Both print `synopsis`, the options and `footer`.
std::optional<int> ReadOptions(int count, char** arguments, std::string_view synopsis,
                               const std::vector<ProgramOption>& options, std::string_view footer = {});
