#pragma once

#include <string>
#include <vector>

#include "data/records/move_type.h"

// A screen that offers an outfit or a weapon skin, such as the shop.
struct LookSource {
    eMoveType jump;
    std::string place, note;

    bool IsOpen() const;
    static std::vector<LookSource> Of(int type, int id);
};
