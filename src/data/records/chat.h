#pragma once

#include <vector>

#include "engine/base/fields.h"

// Chat users whose messages the player doesn't want to see.
struct BlockUser {
    std::string UserId;
    std::string PlayerName;
    FIELDS(UserId, PlayerName)
};

struct BlockUsers {
    std::vector<BlockUser> items;
    FIELDS(items)
};
