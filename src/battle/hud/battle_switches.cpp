/*
 * Keeps the holds that hide the battle and sets two display flags on the current battle's combat.
 * The battle counts as hidden while any hold from HideBattle is held.
 */
#include "battle/hud/battle_switches.h"

#include "battle/battle.h"
#include "battle/battle_manager.h"

namespace BattleSwitches {

namespace {

Holds hideHolds;

}  // namespace

Hold HideBattle() {
    return hideHolds.Acquire();
}

bool IsHidden() {
    return hideHolds.IsHeld();
}

void ShowDamageNumbers(bool shown) {
    BattleManager::CurrentBattle().combat.numbers.enabled = shown;
}

void ShowSkillEffects(bool shown) {
    BattleManager::CurrentBattle().combat.showsSkillEffects = shown;
}

}  // namespace BattleSwitches
