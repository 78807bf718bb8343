#pragma once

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

    // The cards of an answer, which must be asked before the store has its goods.
    static std::vector<Find> Of(const std::vector<nGoods>& result, bool grouped);
};
