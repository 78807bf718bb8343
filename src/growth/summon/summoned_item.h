#pragma once

#include <cstddef>
#include <set>
#include <utility>
#include <vector>

struct nGoods;

// The contents of one card in the result of a summon.
struct SummonedItem {
    static constexpr size_t MaxCards = 72;  // Further items get no card.

    int type = 0, id = 0, amount = 1;
    bool isNew = false;  // The first card of an item that the player didn't own. Treasures are never new.

    // Types and ids of all items that the player owns and that can be new.
    using OwnedItems = std::set<std::pair<int, int>>;
    static OwnedItems GetOwned();

    // Returns the cards for a summon's result: one for each single item or, if `grouped`, one for each entry
    // of `result` with its whole amount. `before` is what the player owned before the summon.
    static std::vector<SummonedItem> Of(const std::vector<nGoods>& result, bool grouped,
                                        const OwnedItems& before);
};
