#pragma once

#include "ui/popups/game_popup.h"

class GoodsDetail;

// What goods are and where to get them, from a tap on their icon.
class GoodsInfoPopup : public GamePopup {
public:
    static void Open(int type,
                     int id);  // goods that no screen leads to, such as weapons, only tell their name

    void Bind(Binder& bind) override;

private:
    GoodsDetail* detail_ = nullptr;
};
