#pragma once

#include <string_view>

struct SkillBeat;
class Cast;
class SkillElement;
struct SkillFile;
struct SkillStep;

// One thing that a step of a skill can do. All of them are rows of one table.
struct Verb {
    static const Verb* Find(std::string_view name);  // null for an unknown one

    std::string_view name;
    void (*read)(SkillElement&, const SkillFile&, SkillStep&);  // takes its arguments; null where it has none
    void (*run)(Cast&, const SkillStep&, const SkillBeat&);
    bool repeats = false;  // the steps inside it
};
