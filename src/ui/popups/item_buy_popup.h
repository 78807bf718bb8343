#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/records/goods.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/count_picker.h"
#include "ui/popups/game_popup.h"

class GoodsGrid;

// The goods and the price of one purchase.
struct Purchase {
    std::vector<nGoods> goods;  // Several for a pack.
    nGoods price;
    std::optional<CountRange> countRange;  // If it isn't set, the player buys one.
    std::function<void(int count)> onConfirm;
    SpriteRef yesSprite;        // Null: the popup's default.
    std::string packName = {};  // The name of a pack. Single goods have names of their own.
};

// Asks whether to buy something, and with `countRange` also how many times. The "yes" button shows the price.
class ItemBuyPopup : public GamePopup {
public:
    static void Open(Purchase purchase, PopupText text = {});

    void Bind(Binder& bind) override;
    // The popup has another code when it asks for a count.
    int Code() const override { return GamePopup::Code() + purchase_.countRange.has_value(); }

private:
    void Draw();
    void ShowGoods(int count);
    void FitTiles(int count);
    void ShowTotal();

    Purchase purchase_;
    GoodsGrid* tiles_ = nullptr;
    Label *name_ = nullptr, *total_ = nullptr;
    CountPicker* count_ = nullptr;
    Image* currency_ = nullptr;
};
