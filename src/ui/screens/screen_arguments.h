#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "data/records/move_type.h"

struct SetChoice;

// Arguments for opening a screen. If a screen uses others than `jump`, its header says so. The buttons on the
// main layer pass none.
struct ScreenArguments {
    eMoveType jump = eMoveType::None;  // Selects the tab.
    int64_t number = 0;                // The index of a loadout, or an eBattleType.
    std::string text;                  // The code of another player.
    std::function<void()> onCancel;    // Called if the player closes the screen without selecting sets.
    // Called with the sets that the player has selected for a battle.
    std::function<void(int loadout, const SetChoice& sets)> onSetsSelected;
};
