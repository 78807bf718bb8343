#pragma once

#include "data/records/shop.h"

namespace ShopRules {

// When a purchase that is made now no longer counts against the offer's limit: with the next day, week or
// month of the game's calendar, at the offer's end, or never.
DateTime RefreshAt(const dShop& offer, DateTime now);

}  // namespace ShopRules
