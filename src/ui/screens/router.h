#pragma once

#include "data/records/battle_type.h"
#include "data/records/move_type.h"

// Opens the screen for a jump of a banner, a quest, a kind of goods or the guide.
class Router {
public:
    // Closes all views and opens the jump's screen, or says why it is locked. Returns false during battles
    // outside the stages.
    static bool Jump(eMoveType jump);
    // Does the same for a button, and shows a message during such a battle.
    static void JumpOrExplain(eMoveType jump);
    // Returns whether there is a screen for the jump, or it leads to the stages.
    static bool IsValidJump(eMoveType jump);

    // The game scene sets these functions, as this room can't include the battle's headers.
    static inline eBattleType (*currentBattle)() = [] { return eBattleType::Stage; };
    static inline void (*confirmLeaveBattle)() = [] {};  // Asks the player whether to leave the battle.
};
