#pragma once

#include <array>
#include <optional>
#include <vector>

#include "data/records/armor.h"
#include "data/records/goods.h"
#include "ui/kit/widgets/count_picker.h"
#include "ui/popups/game_popup.h"

class GoodsItem;

// An item to use, and up to three goods that it becomes. With `countRange`, the amounts are those for a count
// of 1, and the popup multiplies them by the selected count.
struct ItemUse {
    nGoods used;
    std::optional<cArmor> armor;  // Shown instead of `used`.
    std::vector<nGoods> results;
    std::string usedNote, resultNote;      // Shown in the corners of `used` and the first result.
    std::optional<CountRange> countRange;  // If it isn't set, the player uses one.
    std::function<void(int count)> onConfirm;
};

// Asks whether to use an item or to convert it into other goods.
class ItemUsePopup : public GamePopup {
public:
    static void Open(const ItemUse& use, PopupText text);

    void Bind(Binder& bind) override;
    int Code() const override { return GamePopup::Code() + mode_; }  // Each mode has a code of its own.

private:
    void Draw(const ItemUse& use);
    void ShowAmounts(const nGoods& used, const std::vector<nGoods>& results);

    GoodsItem* used_ = nullptr;
    std::array<GoodsItem*, 3> results_{};
    Object* arrow_ = nullptr;
    CountPicker* count_ = nullptr;
    enum { UseItem, ConvertOne, ConvertSeveral } mode_ = UseItem;
};
