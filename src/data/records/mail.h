#pragma once

#include <vector>

#include "data/records/goods.h"
#include "engine/base/fields.h"

// A letter. `header` and `title` are the keys of texts.
struct dMail {
    std::string id;
    std::string header;
    std::string title;
    std::vector<nReward> rewards;
    DateTime endAt;
    DateTime readAt;  // The time when the rewards were claimed.
    FIELDS(id, header, title, rewards, endAt, readAt)
};
