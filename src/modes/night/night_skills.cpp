/*
 * Maps one row of slot numbers onto the active and passive skills of the current battle, so
 * callers can loop over all of them alike.
 */
#include "modes/night/night_skills.h"

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "data/records/goods.h"

// Stops the build if the battle's slot counts and these constants drift apart.
static_assert(NightSkills::ActiveCount == Skills::NightSlotCount &&
              NightSkills::Count == Skills::NightSlotCount + PassiveSlots::Count);

int NightSkills::SkillIdIn(size_t slot) {
    Battle& battle = BattleManager::CurrentBattle();
    if (slot < ActiveCount) return battle.combat.skills.GetNightSlots()[slot].id;
    // Slot 7 is passive 1, for example.
    const Passive* passive = battle.hero.passives.At(slot - ActiveCount);
    return passive ? passive->Skill().id : 0;
}

int NightSkills::GoodsTypeOf(size_t slot) {
    return slot < ActiveCount ? GoodsType::ActiveSkill : GoodsType::PassiveSkill;
}

std::string NightSkills::WidgetName(size_t slot) {
    return slot < ActiveCount ? "skill" + std::to_string(slot)
                              : "passive" + std::to_string(slot - ActiveCount);
}
