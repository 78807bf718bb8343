#pragma once

class InfoLines;

namespace SkillLines {

// Writes lines about a skill: its effect, the cooldown of an active one, and the two effects that awakenings
// unlock. `type` is GoodsType::ActiveSkill or PassiveSkill.
void Write(int type, int id, int awakening, InfoLines& lines);

}  // namespace SkillLines
