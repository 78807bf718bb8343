#include "ui/main/holdings_screen.h"

#include "data/store/goods.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_detail.h"
#include "ui/goods/goods_grid.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/button_sound.h"
#include "ui/kit/part_of.h"

REGISTER_COMPONENT(HoldingsScreen)

void HoldingsScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("window/tabs/currencies", tabs_[0]);
    bind.Part("window/tabs/tickets", tabs_[1]);
    bind.Part("window/goods", view_);
    bind.Part("window/goods/content", grid_);
    bind.Part("window/detail", detail_);
    bind.On("ShowTab", this, &HoldingsScreen::ShowTab);
}

void HoldingsScreen::ShowTab(int tab) {
    if (std::exchange(tab_, tab) != tab) ButtonSound::Play();
    for (Button* button : tabs_) {
        const bool other = button != tabs_.at(static_cast<size_t>(tab));
        button->SetInteractable(other);
        PartOf(*button->object, "linebottom").SetActive(other);
    }

    goods_ = tab == 0 ? GoodsData::LoadCurrencyData() : GoodsData::LoadTicketData();
    std::vector<nGoods> held;
    for (const GoodsData& one : goods_)
        held.emplace_back(one.goodsType, one.goodsId, DataHandler::GetGoodsCount(one.goodsType, one.goodsId));
    grid_->onTap = [this](int index) {
        ButtonSound::Play();
        Select(index);
    };
    grid_->Show(held);
    for (size_t i = 0; i < held.size(); ++i)
        PartOf(*grid_->Tile(i).object, "none").SetActive(held[i].propertyCount <= 0);
    view_->SetOffset({});
    Select(0);
}

void HoldingsScreen::Select(int index) {
    grid_->Select(index);
    detail_->Show(goods_.at(static_cast<size_t>(index)));
}
