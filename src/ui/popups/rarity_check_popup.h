#pragma once

#include <vector>

#include "data/records/goods.h"
#include "ui/popups/game_popup.h"

class GoodsItem;
class Toggle;

// Rarities are bits of a mask. The lowest bit is the lowest rarity.
struct RarityChoice {
    int rarityMask = 0;  // The rarities that are selected when the popup opens.
    // Returns the goods that the player gets for these rarities. "Yes" is disabled if there are none.
    std::function<nGoods(int rarityMask)> getGain;
    std::function<void(int rarityMask)> onConfirm;
};

// A question about all goods of the selected rarities, with a toggle for each rarity.
class RarityCheckPopup : public GamePopup {
public:
    static void Open(RarityChoice choice, PopupText text);

    void Bind(Binder& bind) override;

private:
    int SelectedRarityMask() const;
    void ShowGain();

    GoodsItem* tile_ = nullptr;
    std::vector<Toggle*> toggles_;
    std::function<nGoods(int rarityMask)> getGain_;
};
