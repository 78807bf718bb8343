#pragma once

#include "engine/base/hold.h"

// What the rest of the game may switch of the battle's look. The fight goes on as it is.
namespace BattleSwitches {

// Stops drawing the field and what floats over it, for a screen that covers everything.
[[nodiscard]] Hold Hide();
bool Hidden();

// The player's settings.
void ShowDamageNumbers(bool shown);
void ShowSkillEffects(bool shown);

}  // namespace BattleSwitches
