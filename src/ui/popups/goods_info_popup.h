#pragma once

#include "ui/popups/game_popup.h"

class GoodsDetail;

// Describes goods and shows where to get them, after a tap on their icon.
class GoodsInfoPopup : public GamePopup {
public:
    // Does nothing for goods without `sources` in goods_kinds.cpp, such as weapons.
    static void Open(int type, int id);

    void Bind(Binder& bind) override;

private:
    GoodsDetail* detail_ = nullptr;
};
