#pragma once

#include <vector>

#include "ui/popups/game_popup.h"

class GoodsItem;
class Toggle;
struct nGoods;

// A question about goods of some rarities: one switch each, together a mask of fRangeRarity.
class RarityCheckPopup : public GamePopup {
public:
    void Open(const nGoods& goods, int mask, Action toggled, PopupText text);
    void SetBtnYes(bool enabled) { EnableYes(enabled); }
    void SetGoods(const nGoods& goods);
    int GetPopupRarityCheck() const;
    void Bind(Binder& bind) override;

private:
    GoodsItem* goodsItem = nullptr;
    std::vector<Toggle*> tglRarities;
    Action actionToggle;
};
