#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "data/records/move_type.h"

struct SetChoice;

// What a screen is opened for. Its own button tells nothing; each screen says in its header what it reads.
struct Opening {
    eMoveType jump = eMoveType::None;                                    // the tab or the place in it
    int64_t number = 0;                                                  // a set, a kind of battle, an item
    std::string text;                                                    // another player's code
    std::function<void()> confirmed, cancelled;                          // of a screen that asks something
    std::function<void(int fullSet, const SetChoice& sets)> setsChosen;  // before a battle
};
