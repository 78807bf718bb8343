#pragma once

#include "data/records/fighters.h"

// The status with which the player's hero fights, from its totals.
CreatureStatus HeroStatus();
