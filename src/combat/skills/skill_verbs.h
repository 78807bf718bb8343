#pragma once

#include <string_view>

struct SkillRepetition;
class Cast;
class SkillElement;
struct SkillFile;
struct SkillStep;

// An action that a step of a skill can perform, such as "strike". All actions are in one table.
struct SkillVerb {
    static const SkillVerb* Find(std::string_view name);  // Null for an unknown name.

    std::string_view name;
    // Reads its arguments; null if it has none.
    void (*read)(SkillElement&, const SkillFile&, SkillStep&);
    void (*run)(Cast&, const SkillStep&, const SkillRepetition&);
    bool repeats = false;  // Runs the steps inside it repeatedly.
};
