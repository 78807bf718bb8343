#pragma once

#include <array>
#include <optional>
#include <vector>

#include "data/records/armor.h"
#include "data/records/goods.h"
#include "ui/popups/count_row.h"
#include "ui/popups/game_popup.h"

class GoodsItem;

// What is used, and up to three goods that come of it. Where several can be turned at once, all amounts are
// those of one, and follow the chosen count.
struct ItemUse {
    nGoods used;
    std::optional<cArmor> armor;  // in place of `used`
    std::vector<nGoods> results;
    std::string usedNote, resultNote;  // in the corners of their tiles
    std::optional<CountRange> count;   // without it the player is asked for one
    std::function<void(int count)> confirmed;
};

// Using something that the player holds, or turning it into something else.
class ItemUsePopup : public GamePopup {
public:
    static void Open(const ItemUse& use, PopupText text);

    void Bind(Binder& bind) override;
    int Code() const override { return GamePopup::Code() + form_; }

private:
    void Draw(const ItemUse& use);
    void ShowAmounts(const nGoods& used, const std::vector<nGoods>& results);

    GoodsItem* used_ = nullptr;
    std::array<GoodsItem*, 3> results_{};
    Object* arrow_ = nullptr;
    CountRow* count_ = nullptr;
    enum { Uses, TurnsOne, TurnsSeveral } form_ = Uses;
};
