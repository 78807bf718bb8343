#pragma once

#include <vector>

#include "data/records/player.h"

struct dMail {
    std::string id;
    std::string header;
    std::string title;
    std::vector<nReward> rewards;
    DateTime endAt;
    DateTime readAt;
    FIELDS(id, header, title, rewards, endAt, readAt)
};

struct nMailRefreshReturn {
    Rows<dMail> playMail;
    FIELDS(playMail)
};

struct nMailGetReturn : nGoodsGet {
    Rows<dMail> playMail;  // unread ones after taking
    FIELDS_AFTER(nGoodsGet, playMail)
};
