#pragma once

#include "data/records/battle_type.h"
#include "data/records/move_type.h"

// Leads to the screen that a banner, a mission, a kind of goods or the guide points at.
class Router {
public:
    // Closes all views and opens that screen. Works only during the stages' battles, else it returns false.
    static bool Jump(eMoveType jump);
    static void JumpOrExplain(
        eMoveType jump);                // the same for buttons: a message explains why it doesn't work
    static bool Leads(eMoveType jump);  // whether the game has that screen; the stages lie behind all screens

    // Battles lie above this room, so the game scene tells whom to ask.
    static inline eBattleType (*battle)() = [] {
        return eBattleType::Stage;
    };                                            // returns the kind of the running battle
    static inline void (*leaveBattle)() = [] {};  // asks the player whether to leave the battle
};
