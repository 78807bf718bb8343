#pragma once

#include <vector>

#include "ui/popups/game_popup.h"

class GoodsItemName;
struct nGoods;

// What the player has just received. A tap anywhere goes on.
class GoodsPopup : public GamePopup {
public:
    // `awaken`: skills show what their awakening changed. Above 0 `seconds` closes it without an answer.
    void Open(const std::vector<nGoods>& goods, PopupText text = {}, float seconds = 0, bool awaken = false);
    int Lines() const { return lines_; }  // of icons: 1 to 3
    void BtnYesPressed() override;
    void Back() override { BtnYesPressed(); }
    void Bind(Binder& bind) override;

private:
    std::vector<GoodsItemName*> goodsNameItems;
    int lines_ = 1;
};
