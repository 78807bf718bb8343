#pragma once

#include <span>

#include "data/records/server_error.h"

struct Call;
struct dExtraAbility;

// Returns a random extra ability for a weapon, a piece of armor or the awakening. Draws a rarity by its odds,
// then any ability of that rarity.
const dExtraAbility& RollAbility(Call& call);

// Takes the price and rolls new abilities. `slots` has a bit for each slot to roll. Each other unlocked slot
// keeps its ability and raises the price. Returns why the request is refused, or NONE.
eErrorCode RerollAbilities(Call& call, std::span<int> abilities, int unlockedSlots, int slots,
                           int pricePerSlot);
