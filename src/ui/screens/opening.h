#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "data/records/move_type.h"

struct SetChoice;

// The arguments of an opening. A screen's own button passes none; its header says which ones it uses.
struct Opening {
    eMoveType jump = eMoveType::None;           // chooses the tab
    int64_t number = 0;                         // the number of a set, a kind of battle or an item
    std::string text;                           // the code of another player
    std::function<void()> confirmed, canceled;  // callbacks of a screen that asks a question
    // Callback of the choice of sets before a battle.
    std::function<void(int fullSet, const SetChoice& sets)> setsChosen;
};
