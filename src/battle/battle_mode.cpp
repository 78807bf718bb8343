#include "battle/battle_mode.h"

#include "battle/battle_parts.h"

void BattleMode::TimeOut() {
    battle_.qzChar.Die();
}
