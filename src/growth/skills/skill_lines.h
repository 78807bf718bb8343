#pragma once

class Lines;
struct dSkillActive;
struct dSkillPassive;
struct Mastery;

// What a skill does, what its next level adds, and what its two great awakenings bring.
namespace SkillLines {

void OfActive(const dSkillActive& skill, const Mastery& mastery, Lines& lines);
void OfPassive(const dSkillPassive& skill, const Mastery& mastery, int bonusLevels, Lines& lines);

}  // namespace SkillLines
