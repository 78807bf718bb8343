#pragma once

#include <array>
#include <vector>

#include "data/records/where_to_get.h"
#include "ui/kit/manager.h"

class Button;
class Canvas;
class RowList;
class GoodsDetail;

// What the player holds: a list of currencies and one of tickets, with what each is and where to get it.
class GoodsInfo : public Manager<GoodsInfo> {
public:
    static constexpr int Code = 46;  // of the back key
    static constexpr int PerRow = 4;
    enum Tab { Currencies = 1, Tickets = 2 };

    void OpenGoodsInfo();
    void CloseGoodsInfo();
    int CloseMenu();
    int IsOpen() const;

    static const GoodsData* SGetGoodsData(int n, int tab);  // null past the end
    static void SSetItemNum(int n) { Ask(&GoodsInfo::Select, n); }
    static int SGetItemNum() { return current ? current->iSelectedItem : 0; }

    void Bind(Binder& bind) override;
    void Created() override;
    void Destroyed() override;

private:
    struct Page {
        std::vector<GoodsData> goods;
        Button* button = nullptr;
        RowList* list = nullptr;
    };
    Page& Current() { return pages_[static_cast<size_t>(iSelectedTab - Currencies)]; }
    void BtnTab(int tab);
    void ShowTab(int tab);
    void Select(int n);

    Canvas *canvasLeftPn = nullptr, *canvasRightPn = nullptr;
    GoodsDetail* detail_ = nullptr;
    std::array<Page, 2> pages_;
    int iSelectedTab = Currencies;
    int iSelectedItem = 0;
};
