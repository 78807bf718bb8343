/*
 * Adds a text to the goods tile that SetGoods fills after the base class has drawn the tile, and
 * that ReleaseData empties with the rest.
 */
#include "ui/goods/goods_item_name.h"

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "store/families/skills.h"

REGISTER_COMPONENT(GoodsItemName)

void GoodsItemName::Bind(Binder& bind) {
    GoodsItem::Bind(bind);
    bind.Part("nameText", name_);
}

void GoodsItemName::SetGoods(int type, int id, const BigInt& count) {
    GoodsItem::SetGoods(type, id, count);
    if (showsAwakening_) {
        // The store's level counts as the new one, so the awakening must be stored first: level 3
        // shows 2 and then a yellow 3.
        const int level = DataHandler::GetSkillAwakenLevel(type, id);
        name_->SetText(FormatString::CombineAll(level - 1, "  →  <color=yellow>", level, "</color>"));
    } else {
        name_->SetText(FormatString::GetGoodsName(type, id));
    }
}

void GoodsItemName::ReleaseData() {
    GoodsItem::ReleaseData();
    name_->SetText({});
}
