/*
 * Holds a goods type and id, which a screen file can set through Bind or code through SetGoods.
 */
#include "ui/goods/goods_button.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(GoodsButton)

void GoodsButton::Bind(Binder& bind) {
    bind.Value("GoodsType", GoodsType);
    bind.Value("GoodsId", GoodsId);
}

void GoodsButton::SetGoods(int type, int id) {
    GoodsType = type;
    GoodsId = id;
}
