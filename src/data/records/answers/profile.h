/*
 * The answers about profile icons and titles: nGoodsGet's fields, with `sid` left out of the field
 * list.
 */
#pragma once

#include "data/records/answers/player.h"

struct nIconGetReturn : nGoodsGet {
    int sid = 0;  // Not used.
    FIELDS_AFTER(nGoodsGet)
};

struct nTitleGetReturn : nGoodsGet {
    int sid = 0;  // Not used.
    FIELDS_AFTER(nGoodsGet)
};
