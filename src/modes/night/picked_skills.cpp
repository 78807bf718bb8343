/*
 * Gives the skills picked during a night a single numbering, with the active slots first, and
 * finds each one's id, type and widget name.
 */
#include "modes/night/picked_skills.h"

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "data/records/goods.h"

// The slot arithmetic below relies on these counts matching the battle's.
static_assert(PickedSkills::Active == Skills::NightSlots &&
              PickedSkills::Count == Skills::NightSlots + PassiveSlots::Count);

int PickedSkills::In(size_t slot) {
    Battle& field = BattleManager::Field();
    if (slot < Active) return field.combat.skills.Night()[slot].id;
    // Passives count from 0 again, so slot 6 is the first one.
    const Passive* passive = field.hero.passives.In(slot - Active);
    return passive ? passive->Skill().id : 0;
}

int PickedSkills::TypeOf(size_t slot) {
    return slot < Active ? GoodsType::ActiveSkill : GoodsType::PassiveSkill;
}

std::string PickedSkills::PartOf(size_t slot) {
    return slot < Active ? "skill" + std::to_string(slot) : "passive" + std::to_string(slot - Active);
}
