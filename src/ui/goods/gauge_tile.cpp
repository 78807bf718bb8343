/*
 * Binds the base tile's parts first, then the gauge that this tile adds.
 */
#include "ui/goods/gauge_tile.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/widgets/gauge.h"

REGISTER_COMPONENT(GaugeTile)

void GaugeTile::Bind(Binder& bind) {
    GoodsItem::Bind(bind);
    bind.Part("gauge", gauge);
}
