#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "data/records/goods.h"
#include "engine/base/date_time.h"
#include "engine/base/routine.h"

class GameScreen;

// What is for sale, and until when.
struct Sale {
    std::string name;           // a pack's; goods that are sold alone have their own
    std::vector<nGoods> goods;  // of one purchase
    nGoods price;               // GoodsType::Ads: for a film
    std::optional<int> left;    // purchases; none: as many as can be paid
    DateTime endAt = DateTime::Max();
};

// Buys something: says so where the offer is over; shows a film, or asks in a popup whether and how often;
// then `send` asks the server, by Claim:
//
//     Buy(screen_, sale, [this](int count) { Claim(screen_, Api::TradeEvent, …); });
Routine Buy(GameScreen& screen, Sale sale, std::function<void(int count)> send);

// An offer of the shop or of the guild's shop, by its id. The shop may be closed. `bought` is told of
// success.
Routine BuyOffer(GameScreen& screen, int offer, std::function<void()> bought = {});
