#include "ui/popups/goods_popup.h"

#include "data/records/goods.h"
#include "engine/base/log.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item_name.h"

REGISTER_COMPONENT(GoodsPopup)

namespace {

constexpr size_t lineLength = 11;
constexpr float heights[] = {200, 340, 480};  // by lines

}  // namespace

void GoodsPopup::Bind(Binder& bind) {
    bind.Part("titlebg/txtTitle", txtTitle);
    bind.Parts("wrapper", goodsNameItems);
    bind.On("BtnYesPressed", this, &GoodsPopup::BtnYesPressed);
}

void GoodsPopup::Open(const std::vector<nGoods>& goods, PopupText text, float seconds, bool awaken) {
    lines_ = goods.size() <= lineLength ? 1 : goods.size() <= 2 * lineLength ? 2 : 3;
    object->SetSize({object->Rectangle().size.x, heights[lines_ - 1]});
    for (size_t i = 0; i < goodsNameItems.size(); ++i) {
        goodsNameItems[i]->object->SetActive(i < goods.size());
        if (i >= goods.size()) continue;
        goodsNameItems[i]->setAwakenItem(awaken);
        goodsNameItems[i]->SetData(goods[i]);
    }
    if (goods.size() > goodsNameItems.size())
        Log::Warning("{} of {} received goods aren't shown", goods.size() - goodsNameItems.size(),
                     goods.size());
    GamePopup::Open(std::move(text), {"all_rewardget", nullptr, nullptr});
    CloseAfter(seconds);
}

void GoodsPopup::BtnYesPressed() {
    for (GoodsItemName* item : goodsNameItems) item->ReleaseData();
    GamePopup::BtnYesPressed();
}
