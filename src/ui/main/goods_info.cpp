/*
 * Runs a window with two tabs of goods and a detail pane for the selected one. Created loads both
 * lists once and registers the window with Screens, so it can be opened, closed and queried from
 * there. Choosing a tab leads through ShowTab to Select, which redraws the list and fills the
 * pane. Goods are looked up by index and tab through SGetGoodsData.
 */
#include "ui/main/goods_info.h"

#include "app/screens.h"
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

REGISTER_COMPONENT(GoodsInfo)

void GoodsInfo::Bind(Binder& bind) {
    bind.Part("canvasLeftPn", canvasLeftPn);
    bind.Part("canvasRightPn", canvasRightPn);
    bind.Part("canvasLeftPn/window/detail", detail_);
    bind.Part("canvasRightPn/window/tabWrapTop/[0]", pages_[0].button);
    bind.Part("canvasRightPn/window/tabWrapTop/[1]", pages_[1].button);
    bind.Part("canvasRightPn/window/TabCurrency", pages_[0].list);
    bind.Part("canvasRightPn/window/TabTicket", pages_[1].list);
    bind.On("OpenGoodsInfo", this, &GoodsInfo::OpenGoodsInfo);
    bind.On("CloseGoodsInfo", this, &GoodsInfo::CloseGoodsInfo);
    bind.On("btnTab", this, &GoodsInfo::BtnTab);
}

void GoodsInfo::Created() {
    Screens::Register("GoodsInfo", {.close = [this] { return CloseMenu(); },
                                    .isOpen = [this] { return IsOpen(); },
                                    .open = [this] { OpenGoodsInfo(); }});
    detail_->onMove = [](eMoveType target) {
        // Open screens are closed before moving on, this window among them if it is registered as
        // open.
        GameUIMgr::SbtnBackAll(false);
        SingleMgr::MoveContent(static_cast<int>(target));
    };
    pages_[0].goods = GoodsData::LoadCurrencyData();
    pages_[1].goods = GoodsData::LoadTicketData();
    for (int tab : {Currencies, Tickets}) {
        const Page& page = pages_[static_cast<size_t>(tab - Currencies)];
        std::vector<int> rows;
        // A list row is the index of its first item: 10 goods give 0, 4 and 8. The last row may be
        // short, and SGetGoodsData answers null for its empty places.
        for (int first = 0; first < static_cast<int>(page.goods.size()); first += PerRow)
            rows.push_back(first);
        page.list->SetType(tab);
        page.list->LoadDatas(std::move(rows));
    }
}

void GoodsInfo::Destroyed() {
    Screens::Remove("GoodsInfo");
}

int GoodsInfo::IsOpen() const {
    // Both canvases are switched together, so testing one is enough.
    return canvasRightPn->Enabled() ? Code : 0;
}

void GoodsInfo::OpenGoodsInfo() {
    if (IsOpen()) return;
    // Filled before the canvases come on. The last tab is remembered, but its first item is
    // selected again.
    ShowTab(iSelectedTab);
    canvasLeftPn->SetEnabled(true);
    canvasRightPn->SetEnabled(true);
    ButtonSound::SFXBtnPress();
    ViewChanges::Note();
}

void GoodsInfo::CloseGoodsInfo() {
    canvasLeftPn->SetEnabled(false);
    canvasRightPn->SetEnabled(false);
    ButtonSound::SFXBtnPress();
    ViewChanges::Note();
}

int GoodsInfo::CloseMenu() {
    // Returning 0 when closed tells the caller that nothing was closed here.
    if (!IsOpen()) return 0;
    CloseGoodsInfo();
    return Code;
}

void GoodsInfo::BtnTab(int tab) {
    ButtonSound::SFXBtnPress();
    ShowTab(tab);
}

void GoodsInfo::ShowTab(int tab) {
    // Current() turns the tab into an array index by subtracting 1, so other numbers must not get
    // into iSelectedTab.
    if (tab != Currencies && tab != Tickets) return;
    iSelectedTab = tab;
    for (Page& page : pages_) {
        const bool shown = &page == &Current();
        // The open tab's button is disabled, so it cannot be pressed again.
        page.button->SetInteractable(!shown);
        PartOf(*page.button->object, "linebottom").SetActive(!shown);
        page.list->object->SetActive(shown);
    }
    Select(0);
}

void GoodsInfo::Select(int n) {
    const GoodsData* goods = SGetGoodsData(n, iSelectedTab);
    // An index outside the list, or an empty list, leaves the selection and the pane as they were.
    if (!goods) return;
    // Set before the redraw, so cells asking SGetItemNum get the new index.
    iSelectedItem = n;
    Current().list->scroller->RefreshActiveCellViews();
    detail_->Show(*goods);
}

const GoodsData* GoodsInfo::SGetGoodsData(int n, int tab) {
    if (!current) return nullptr;
    // Any tab other than Currencies is read as Tickets. The pointer returned leads into the page's
    // own list and is not the caller's to free.
    const std::vector<GoodsData>& goods = current->pages_[tab == Currencies ? 0 : 1].goods;
    return n >= 0 && n < static_cast<int>(goods.size()) ? &goods[static_cast<size_t>(n)] : nullptr;
}
