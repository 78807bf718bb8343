#pragma once

#include <vector>

#include "data/records/goods.h"
#include "ui/popups/game_popup.h"

class GoodsItem;
class Toggle;

// Rarities are a mask whose lowest bit is the lowest rarity.
struct RarityChoice {
    int rarities = 0;
    std::function<nGoods(int rarities)> gain;  // what they would bring; yes works while that is something
    std::function<void(int rarities)> confirmed;
};

// A question about all goods of some rarities, with a switch for each.
class RarityCheckPopup : public GamePopup {
public:
    static void Open(RarityChoice choice, PopupText text);

    void Bind(Binder& bind) override;

private:
    int Rarities() const;
    void ShowGain();

    GoodsItem* tile_ = nullptr;
    std::vector<Toggle*> switches_;
    std::function<nGoods(int rarities)> gain_;
};
