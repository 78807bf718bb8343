/*
 * Lets a scene set itemId as a value or by event, and raise count through the event PlusCount.
 */
#include "ui/goods/goods_item_guardian.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(GoodsItemGuardian)

void GoodsItemGuardian::Bind(Binder& bind) {
    GoodsItem::Bind(bind);
    bind.Value("itemId", itemId);
    bind.On("PlusCount", this, &GoodsItemGuardian::PlusCount);
    bind.On("SetItemId", this, &GoodsItemGuardian::SetItemId);
}
