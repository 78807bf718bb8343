#pragma once

#include <array>

// The grades of a night's survival; grade n is entry n - 1.
inline constexpr std::array NightGrades = {"F",   "D-", "D",   "D+",  "C-", "C",  "C+", "B-",
                                           "B",   "B+", "A-",  "A",   "A+", "S-", "S",  "S+",
                                           "SS-", "SS", "SS+", "SR-", "SR", "SR+"};
