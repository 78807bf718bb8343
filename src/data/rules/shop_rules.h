#pragma once

#include "data/records/shop.h"

// The rules for shops, which client and server share.
namespace ShopRules {

// Returns when a purchase that is made at `now` stops counting for the offer's limit: on the next day, week
// or month of the game's calendar, at the offer's end, or never.
DateTime RefreshTime(const dShop& offer, DateTime now);

// Returns whether a second one of these goods would be useless, such as the same outfit.
bool CanOwnOnlyOne(int type);

}  // namespace ShopRules
