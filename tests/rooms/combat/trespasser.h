#pragma once

// The check of the rooms must refuse this.
#include "battle/battle_manager.h"
