#pragma once

class InfoLines;
struct dSkillActive;
struct dSkillPassive;
struct Mastery;

// Writes lines about a skill: its effect, what its next level adds, and the bonuses of its two main
// awakenings.
namespace SkillLines {

void WriteActive(const dSkillActive& skill, const Mastery& mastery, InfoLines& lines);
void WritePassive(const dSkillPassive& skill, const Mastery& mastery, int bonusLevels, InfoLines& lines);

}  // namespace SkillLines
