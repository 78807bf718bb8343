#pragma once

#include "data/records/battle_type.h"
#include "data/records/move_type.h"

// Leads to the screen that a banner, a mission, a kind of goods or the guide points at.
class Router {
public:
    // Closes what is open and opens that screen. False, and nothing happens, in any battle but the stages'.
    static bool Jump(eMoveType jump);
    static void JumpOrExplain(eMoveType jump);  // for a button: the player is told why not
    static bool Leads(eMoveType jump);          // the game has that place; the stages lie behind all screens

    // Battles lie above this room, so the game scene tells whom to ask.
    static inline eBattleType (*battle)() = [] { return eBattleType::Stage; };  // the kind that runs
    static inline void (*leaveBattle)() = [] {};  // asks the player whether he wants to
};
