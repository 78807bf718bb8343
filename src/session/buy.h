#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "data/records/goods.h"
#include "engine/base/date_time.h"
#include "engine/base/routine.h"

class GameScreen;

// Goods for sale and their price.
struct Sale {
    std::string packName;          // Empty for goods that are sold alone: they have names of their own.
    std::vector<nGoods> goods;     // One purchase gives all of them.
    nGoods price;                  // GoodsType::Ads stands for watching an advertisement.
    std::optional<int> remaining;  // Purchases that are left; without a value there is no limit.
    DateTime endAt = DateTime::Max();
};

// Sells something to the player. He watches an advertisement for it, or confirms the purchase and its count
// in a popup. Then `send` sends the request, usually with Claim. If the sale is over, or costs real money,
// which can't be paid yet, a message says so.
//
//     Buy(screen_, sale, [this](int count) { Claim(screen_, Api::TradeEvent, …); });
Routine Buy(GameScreen& screen, Sale sale, std::function<void(int count)> send);

// Sells an offer of the shop or the guild's shop, whose screen needn't be open. Calls `onBought` after a
// success.
Routine BuyOffer(GameScreen& screen, int offerId, std::function<void()> onBought = {});
