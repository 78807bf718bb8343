#pragma once

#include <array>
#include <vector>

#include "data/records/where_to_get.h"
#include "ui/screens/game_screen.h"

class Button;
class GoodsDetail;
class GoodsGrid;
class ScrollView;

// What the player holds: currencies and tickets, with what each is and where to get it.
class HoldingsScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;

private:
    void Opened(const Opening&) override { ShowTab(tab_); }
    void ShowTab(int tab);
    void Select(int index);

    std::array<Button*, 2> tabs_{};
    ScrollView* view_ = nullptr;
    GoodsGrid* grid_ = nullptr;
    GoodsDetail* detail_ = nullptr;
    std::vector<GoodsData> goods_;
    int tab_ = 0;
};
