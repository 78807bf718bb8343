#pragma once

class InfoLines;
struct dSkillActive;
struct dSkillPassive;
struct Mastery;

// Writes lines about a skill: its effect, what its next level adds, and the two effects that awakenings
// unlock.
namespace SkillLines {

void WriteActive(const dSkillActive& skill, const Mastery& mastery, InfoLines& lines);
// `bonusLevels` are the levels that the hero's bonuses add to each passive skill.
void WritePassive(const dSkillPassive& skill, const Mastery& mastery, int bonusLevels, InfoLines& lines);

}  // namespace SkillLines
