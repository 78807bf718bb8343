#pragma once

#include "data/records/answers/player.h"

struct nIconGetReturn : nGoodsGet {
    int sid = 0;  // Set by the screen, not sent.
    FIELDS_AFTER(nGoodsGet)
};

struct nTitleGetReturn : nGoodsGet {
    int sid = 0;
    FIELDS_AFTER(nGoodsGet)
};
