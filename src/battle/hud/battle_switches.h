#pragma once

#include "engine/base/hold.h"

// Hides parts of the battle from the player. The fight itself goes on.
namespace BattleSwitches {

// Stops drawing the field and everything over it, for a screen that covers all of it.
[[nodiscard]] Hold HideBattle();
bool IsHidden();

// These apply the player's settings.
void ShowDamageNumbers(bool shown);
void ShowSkillEffects(bool shown);

}  // namespace BattleSwitches
