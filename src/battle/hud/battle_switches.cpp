#include "battle/hud/battle_switches.h"

#include "battle/battle.h"
#include "battle/battle_manager.h"

namespace BattleSwitches {

namespace {

Holds hiding;

}  // namespace

Hold Hide() {
    return hiding.Take();
}

bool Hidden() {
    return hiding.Any();
}

void ShowDamageNumbers(bool shown) {
    BattleManager::Field().combat.numbers.on = shown;
}

void ShowSkillEffects(bool shown) {
    BattleManager::Field().combat.showsSkillEffects = shown;
}

}  // namespace BattleSwitches
