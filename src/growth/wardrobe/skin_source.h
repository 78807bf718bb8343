#pragma once

#include <string>
#include <vector>

#include "data/records/move_type.h"

// A screen that offers an outfit or a weapon skin, such as the shop.
struct SkinSource {
    eMoveType jump;
    std::string screenName;
    std::string note;  // The day of a daily gift, such as "Day 5"; otherwise empty.

    bool IsAvailable() const;  // Returns false if the game doesn't have this screen yet.
    static std::vector<SkinSource> Of(int type, int id);
};
