#include "battle/skill_bar.h"

#include <algorithm>
#include <cmath>

#include "assets/addressable_mgr.h"
#include "battle/battle_hud.h"
#include "combat/qz_character.h"
#include "core/global.h"
#include "data/store/player.h"
#include "data/store/skills.h"
#include "engine/base/save_store.h"
#include "engine/ui/widgets.h"

using DataHandler::PlayData;

SkillBar::SkillBar(const HudParts&) {
    bAutoSkill = Saves().Load(Global::ES3_AutoSkill, false, Global::es3Server);
}

void SkillBar::SetSkillPreset() {}
void SkillBar::ResetSkillCooltime() {}
void SkillBar::DecSkillCooltime(int, float) {}
void SkillBar::TenthPassed(QZCharacter&, eBattleType) {}
