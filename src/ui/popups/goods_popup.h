#pragma once

#include <vector>

#include "data/records/goods.h"
#include "ui/popups/game_popup.h"

class GoodsGrid;
class Particles;
class ScrollView;

struct GoodsPopupOptions {
    float closeAfterSeconds = 0;  // Game time; 0: stays open. No action runs when it closes by itself.
    bool showsAwakening = false;  // Shows the awakening levels of skills instead of their names.
};

// Shows goods that the player has just received. A tap beside it means "yes".
class GoodsPopup : public GamePopup {
public:
    static void Open(const std::vector<nGoods>& goods, PopupText text = {}, GoodsPopupOptions options = {});

    void Bind(Binder& bind) override;
    void Back() override { Yes(); }

private:
    void FitTo(int count);
    void PlayEffects();

    ScrollView* scrollView_ = nullptr;
    GoodsGrid* grid_ = nullptr;
    Particles *confetti_ = nullptr, *shine_ = nullptr;
};
