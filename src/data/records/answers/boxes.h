/*
 * Holds the answer that lists the rewards of boxes, without any state of the player.
 */
#pragma once

#include <vector>

#include "data/records/boxes.h"

struct nBoxRewListReturn {
    std::vector<nBoxRew> items;
    FIELDS(items)
};
