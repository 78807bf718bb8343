#include "ui/goods/goods_detail.h"

#include "data/records/goods.h"
#include "data/records/where_to_get.h"
#include "data/store/goods.h"
#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(GoodsDetail)

void GoodsDetail::Bind(Binder& bind) {
    bind.Part("GoodsItem", goods_);
    bind.Part("txtName", txtName);
    bind.Part("txtDesc", txtDesc);
    for (size_t i = 0; i < MoveContent.size(); ++i)
        bind.Part("MoveContents/[" + std::to_string(i) + "]", MoveContent[i]);
    bind.On("btnMoveContent", this, &GoodsDetail::Move);
}

void GoodsDetail::Show(const GoodsData& goods) {
    const bool currency = goods.goodsType == cGoods::TCurrency;
    const std::string key =
        currency ? "currency" + std::to_string(goods.goodsId) : "item" + std::to_string(goods.goodsType);
    txtName->SetKey(key);
    txtDesc->SetKey(key + "_desc");
    goods_->SetGoods(goods.goodsType, goods.goodsId,
                     DataHandler::GetGoodsCount(goods.goodsType, goods.goodsId));
    targets_ = {goods.moveType1, goods.moveType2, goods.moveType3};
    for (size_t i = 0; i < targets_.size(); ++i) {
        MoveContent[i]->SetActive(targets_[i] != eMoveType::None);
        PartOf<Label>(*MoveContent[i], "txtContents").SetText(FormatString::TextMoveContents(targets_[i]));
        // A place whose screen isn't there is told, but nobody is sent to it.
        PartOf(*MoveContent[i], "btnEnhance").SetActive(Screens::Target(targets_[i]));
    }
}

void GoodsDetail::Move(int n) {
    if (n >= 0 && n < static_cast<int>(targets_.size()) && onMove) onMove(targets_[static_cast<size_t>(n)]);
}
