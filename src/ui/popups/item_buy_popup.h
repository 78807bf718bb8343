#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/records/goods.h"
#include "engine/ui/widgets.h"
#include "ui/popups/count_row.h"
#include "ui/popups/game_popup.h"

class GoodsGrid;

// What one purchase brings and costs.
struct Purchase {
    std::vector<nGoods> goods;  // a pack has several
    nGoods price;
    std::optional<CountRange> count;  // without it the player is asked for one
    std::function<void(int count)> confirmed;
    SpriteRef face;         // of the yes button, where it isn't the usual one
    std::string name = {};  // a pack's; goods alone show their own
};

// Buying something, once or several times. The yes button shows the price.
class ItemBuyPopup : public GamePopup {
public:
    static void Open(Purchase purchase, PopupText text = {});

    void Bind(Binder& bind) override;
    int Code() const override { return GamePopup::Code() + purchase_.count.has_value(); }

private:
    void Draw();
    void ShowGoods(int count);
    void ShowTotal();

    Purchase purchase_;
    GoodsGrid* tiles_ = nullptr;
    Label *name_ = nullptr, *total_ = nullptr;
    CountRow* count_ = nullptr;
    Image* currency_ = nullptr;
};
