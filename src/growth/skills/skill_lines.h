#pragma once

class Lines;
struct dSkillActive;
struct dSkillPassive;
struct Mastery;

// Writes lines about a skill: its effect, what its next level adds, and the bonuses of its two main
// awakenings.
namespace SkillLines {

void OfActive(const dSkillActive& skill, const Mastery& mastery, Lines& lines);
void OfPassive(const dSkillPassive& skill, const Mastery& mastery, int bonusLevels, Lines& lines);

}  // namespace SkillLines
