#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What a program can be told when it is started, such as "--size 1560x720".
struct ProgramOption {
    std::string_view name;
    std::string_view value;  // how the help calls it; empty: the option takes none
    std::string_view usage;
    std::function<bool(const std::string& value)> set;  // false: that value won't do

    // Make functions for `set`. They accept a text that isn't empty, or a number from 0 on.
    static std::function<bool(const std::string&)> Text(std::string& target);
    static std::function<bool(const std::string&)> Number(int& target);
    static std::function<bool(const std::string&)> Number(uint64_t& target);
};

// Hands over what the command line says. An answer ends the program: it asked for --help, which prints
// `synopsis`, the options and `more`, or it was wrong.
std::optional<int> ReadOptions(int count, char** words, std::string_view synopsis,
                               const std::vector<ProgramOption>& options, std::string_view more = {});
