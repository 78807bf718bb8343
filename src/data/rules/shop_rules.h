#pragma once

#include "data/records/shop.h"

namespace ShopRules {

// When a purchase that is made now no longer counts against the offer's limit: with the next day, week or
// month of the game's calendar, at the offer's end, or never.
DateTime RefreshAt(const dShop& offer, DateTime now);

// Such goods one has or hasn't: a second one would be worth nothing.
bool IsOwnedOnce(int type);

// Returns the price for a player who has `owned` of its goods already: he pays only for the others.
int PriceOf(const dShop& offer, int owned);

}  // namespace ShopRules
