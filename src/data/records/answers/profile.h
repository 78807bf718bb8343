#pragma once

#include "data/records/answers/player.h"

struct nIconGetReturn : nGoodsGet {
    int sid = 0;  // set by the screen, doesn't travel
    FIELDS_AFTER(nGoodsGet)
};

struct nTitleGetReturn : nGoodsGet {
    int sid = 0;
    FIELDS_AFTER(nGoodsGet)
};
