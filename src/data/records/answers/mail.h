#pragma once

#include "data/records/answers/player.h"
#include "data/records/mail.h"
#include "data/records/shapes.h"

struct nMailRefreshReturn {
    Rows<dMail> playMail;
    FIELDS(playMail)
};

struct nMailGetReturn : nGoodsGet {
    Rows<dMail> playMail;  // The remaining unread letters.
    FIELDS_AFTER(nGoodsGet, playMail)
};
