#include "ui/main/holdings_screen.h"

#include "app/session/single_mgr.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_detail.h"
#include "ui/kit/button_sound.h"
#include "ui/kit/part_of.h"
#include "ui/kit/row_list.h"
#include "ui/kit/view_changes.h"
#include "ui/main/game_ui_mgr.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(HoldingsScreen)

void HoldingsScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("canvasLeftPn/window/detail", detail_);
    bind.Part("canvasRightPn/window/tabWrapTop/[0]", pages_[0].button);
    bind.Part("canvasRightPn/window/tabWrapTop/[1]", pages_[1].button);
    bind.Part("canvasRightPn/window/TabCurrency", pages_[0].list);
    bind.Part("canvasRightPn/window/TabTicket", pages_[1].list);
    bind.On("btnTab", this, &HoldingsScreen::BtnTab);
}

void HoldingsScreen::Created() {
    detail_->onMove = [](eMoveType target) {
        GameUIMgr::SbtnBackAll(false);
        SingleMgr::MoveContent(static_cast<int>(target));
    };
    pages_[0].goods = GoodsData::LoadCurrencyData();
    pages_[1].goods = GoodsData::LoadTicketData();
    for (int tab : {Currencies, Tickets}) {
        const Page& page = pages_[static_cast<size_t>(tab - Currencies)];
        std::vector<int> rows;
        for (int first = 0; first < static_cast<int>(page.goods.size()); first += PerRow)
            rows.push_back(first);
        page.list->SetType(tab);
        page.list->LoadDatas(std::move(rows));
    }
}

void HoldingsScreen::SSetItemNum(int n) {
    Screens::Find<HoldingsScreen>()->Select(n);
}

int HoldingsScreen::SGetItemNum() {
    return Screens::Find<HoldingsScreen>()->iSelectedItem;
}

void HoldingsScreen::BtnTab(int tab) {
    ButtonSound::SFXBtnPress();
    ShowTab(tab);
}

void HoldingsScreen::ShowTab(int tab) {
    if (tab != Currencies && tab != Tickets) return;
    iSelectedTab = tab;
    for (Page& page : pages_) {
        const bool shown = &page == &Current();
        page.button->SetInteractable(!shown);
        PartOf(*page.button->object, "linebottom").SetActive(!shown);
        page.list->object->SetActive(shown);
    }
    Select(0);
}

void HoldingsScreen::Select(int n) {
    const GoodsData* goods = SGetGoodsData(n, iSelectedTab);
    if (!goods) return;
    iSelectedItem = n;
    Current().list->scroller->RefreshActiveCellViews();
    detail_->Show(*goods);
}

const GoodsData* HoldingsScreen::SGetGoodsData(int n, int tab) {
    const auto* current = Screens::Find<HoldingsScreen>();
    if (!current) return nullptr;
    const std::vector<GoodsData>& goods = current->pages_[tab == Currencies ? 0 : 1].goods;
    return n >= 0 && n < static_cast<int>(goods.size()) ? &goods[static_cast<size_t>(n)] : nullptr;
}
