#pragma once

#include <array>
#include <cstddef>

// The grades of a run in Horde Night. The index is grade - 1.
inline constexpr std::array NightGrades = {"F",   "D-", "D",   "D+",  "C-", "C",  "C+", "B-",
                                           "B",   "B+", "A-",  "A",   "A+", "S-", "S",  "S+",
                                           "SS-", "SS", "SS+", "SR-", "SR", "SR+"};

constexpr const char* NightGradeText(int grade) {  // Returns null if there is no such grade.
    return grade >= 1 && grade <= int(NightGrades.size()) ? NightGrades[size_t(grade) - 1] : nullptr;
}
