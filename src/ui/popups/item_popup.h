#pragma once

#include "ui/popups/game_popup.h"

class GoodsItem;
struct nGoods;

// What the four buttons beside a count do. The screen that asks keeps the count and tells it to the popup.
struct CountSteps {
    Action sub, add, min, max;
};

// The base of the questions about goods, with a count or without.
class ItemPopup : public GamePopup {
protected:
    void BindItem(Binder& bind, std::string_view icon, std::string_view message);
    void BindCount(Binder& bind, std::string_view row);
    void OpenItem(const nGoods& goods, PopupText text);
    void ShowCount(int count);

    GoodsItem* item_ = nullptr;
    CountSteps steps_;

private:
    Label* txtCount = nullptr;
};
