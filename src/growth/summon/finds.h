#pragma once

#include <cstddef>
#include <set>
#include <utility>
#include <vector>

struct nGoods;

// One card of a summon's result.
struct Find {
    static constexpr int Rare = 5;  // from this rarity on a card flashes
    static constexpr size_t Most = 72;

    int type = 0, id = 0, amount = 1;
    int rarity = 0, grade = 0;
    bool isNew = false;  // only the first card of what the player didn't have
    bool star = false;   // it gets the stage for itself

    // What the player has of all that can be summoned, as types and ids.
    using Collection = std::set<std::pair<int, int>>;
    static Collection Owned();

    // The cards of an answer. `before` is what the player had when it was asked for.
    static std::vector<Find> Of(const std::vector<nGoods>& result, bool grouped, const Collection& before);
};
