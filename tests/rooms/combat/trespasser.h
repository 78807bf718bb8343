#pragma once

// The test "rooms.refuse" expects that this include is reported: combat/ lies below battle/.
#include "battle/battle_manager.h"
