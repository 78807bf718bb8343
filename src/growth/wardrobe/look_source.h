#pragma once

#include <string>
#include <vector>

#include "data/records/move_type.h"

// A place that gives an outfit or a weapon skin, as the tables tell it.
struct LookSource {
    eMoveType jump;
    std::string place, note;

    bool IsOpen() const;  // the game has its screen
    static std::vector<LookSource> Of(int type, int id);
};
