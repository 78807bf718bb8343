#pragma once

#include "data/records/battle_type.h"
#include "data/records/move_type.h"

// Leads to the screen that a banner, a mission, a kind of goods or the guide points at.
class Router {
public:
    // Closes all views and opens that screen. Works only during the stages' battles, else it returns false.
    static bool Jump(eMoveType jump);
    // The same for buttons: if it doesn't work, a message explains why. All views stay where that screen is
    // locked.
    static void JumpOrExplain(eMoveType jump);
    static bool Leads(eMoveType jump);  // whether the game has that screen; the stages lie behind all screens

    // Set by the game scene, because this room can't include the battle's headers.
    // Returns the kind of the running battle.
    static inline eBattleType (*battle)() = [] { return eBattleType::Stage; };
    static inline void (*leaveBattle)() = [] {};  // asks the player whether to leave the battle
};
