#pragma once

#include "combat/fighters/status.h"

// The status with which the player's hero fights, from its totals.
FighterStatus HeroStatus();
