#pragma once

#include <vector>

#include "data/records/goods.h"

// What the designers tell the server alone.

struct Coupon {
    std::string code;  // players may write it in any case
    std::vector<nReward> rewards;
    DateTime endAt = DateTime::Max();
    FIELDS(code, rewards, endAt)
};

// Everybody finds it in the mail, once. Header and title are keys of the localised texts.
struct Letter {
    std::string id;
    std::string header;
    std::string title;
    std::vector<nReward> rewards;
    DateTime startAt;
    DateTime endAt = DateTime::Max();
    FIELDS(id, header, title, rewards, startAt, endAt)
};

struct ServerTables {
    std::vector<nReward> newPlayer;  // what everybody starts with
    std::vector<nReward> welcome;    // and finds in the first mail
    std::vector<nReward> daily;      // entries of a day: filled up to these counts
    std::vector<Coupon> coupons;
    std::vector<Letter> mails;
    FIELDS(newPlayer, welcome, daily, coupons, mails)
};
