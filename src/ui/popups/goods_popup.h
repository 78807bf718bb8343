#pragma once

#include <vector>

#include "data/records/goods.h"
#include "ui/popups/game_popup.h"

class GoodsGrid;
class Particles;
class ScrollView;

struct GoodsRules {
    static constexpr float Glance = 3;  // for something small that is received again and again

    float seconds = 0;      // of game time until it closes by itself, and then answers nothing
    bool awakened = false;  // skills show what their awakening changed
};

// What the player has just received. A tap beside it goes on. Goods that come while it is open join those
// that it shows, and their action follows the earlier one.
class GoodsPopup : public GamePopup {
public:
    static void Open(const std::vector<nGoods>& goods, PopupText text = {}, GoodsRules rules = {});

    void Bind(Binder& bind) override;
    void Back() override { Yes(); }

private:
    void Add(const nGoods& goods, bool awakened);
    void Arrange();
    void Celebrate();

    std::vector<nGoods> goods_;
    ScrollView* view_ = nullptr;
    GoodsGrid* grid_ = nullptr;
    Particles *confetti_ = nullptr, *shine_ = nullptr;
};
