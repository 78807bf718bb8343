#pragma once

#include <array>
#include <vector>

#include "data/records/where_to_get.h"
#include "ui/screens/game_screen.h"

class Button;
class Canvas;
class RowList;
class GoodsDetail;

// What the player holds: a list of currencies and one of tickets, with what each is and where to get it.
class HoldingsScreen : public GameScreen {
public:
    static constexpr int PerRow = 4;
    enum Tab { Currencies = 1, Tickets = 2 };

    static const GoodsData* SGetGoodsData(int n, int tab);  // null past the end
    static void SSetItemNum(int n);
    static int SGetItemNum();

    void Bind(Binder& bind) override;
    void Created() override;

private:
    struct Page {
        std::vector<GoodsData> goods;
        Button* button = nullptr;
        RowList* list = nullptr;
    };
    Page& Current() { return pages_[static_cast<size_t>(iSelectedTab - Currencies)]; }
    void Opened(const Opening&) override { ShowTab(iSelectedTab); }
    void BtnTab(int tab);
    void ShowTab(int tab);
    void Select(int n);

    GoodsDetail* detail_ = nullptr;
    std::array<Page, 2> pages_;
    int iSelectedTab = Currencies;
    int iSelectedItem = 0;
};
