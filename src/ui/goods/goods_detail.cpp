/*
 * Fills a panel about one kind of goods and keeps its amount current. Show picks the texts, draws
 * the tile and fills the source rows; it also stores the goods in goods_, which LateFrame then
 * compares with the store. The event Go reaches OpenSource, which uses the jump that Show left in
 * that row.
 */
#include "ui/goods/goods_detail.h"

#include <utility>

#include "data/records/goods_kinds.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "store/families/goods.h"
#include "ui/goods/goods_item.h"
#include "ui/popups/game_popup.h"
#include "ui/screens/router.h"

REGISTER_COMPONENT(GoodsDetail)

void GoodsDetail::Bind(Binder& bind) {
    bind.Part("tile", tile_);
    bind.Part("name", name_);
    bind.Part("description", description_);
    for (size_t i = 0; i < sources_.size(); ++i) {
        const std::string row = "ways/[" + std::to_string(i) + "]";
        bind.Part(row, sources_[i].row);
        bind.Part(row + "/place", sources_[i].screenName);
    }
    bind.On("Go", this, &GoodsDetail::OpenSource);
}

void GoodsDetail::Show(int type, int id) {
    // Currency 3 uses the keys currency3 and currency3_desc, but goods of another type share one
    // text per type, whatever their id.
    const std::string key =
        type == GoodsType::Currency ? "currency" + std::to_string(id) : "item" + std::to_string(type);
    name_->SetKey(key);
    description_->SetKey(key + "_desc");
    goods_ = nGoods(type, id, DataHandler::GetGoodsCount(type, id));
    tile_->SetData(goods_);
    const GoodsKind* kind = GoodsKind::Find(type, id);
    for (size_t i = 0; i < sources_.size(); ++i) {
        Source& source = sources_[i];
        // Goods without a GoodsKind get None for each source, which hides all three rows.
        source.jump = kind ? kind->sources[i] : eMoveType::None;
        source.row->SetActive(source.jump != eMoveType::None);
        source.screenName->SetText(FormatString::TextMoveContents(source.jump));
    }
}

void GoodsDetail::LateFrame() {
    BigInt count = DataHandler::GetGoodsCount(goods_.propertyType, goods_.propertyId);
    // SetData redraws the whole tile, so frames without a change stop here.
    if (count == goods_.propertyCount) return;
    goods_.propertyCount = std::move(count);
    tile_->SetData(goods_);
}

void GoodsDetail::OpenSource(int index) {
    Router::JumpOrExplain(sources_.at(size_t(index)).jump);
    if (auto* popup = object->GetInParents<GamePopup>()) popup->Close();  // Also if the jump was refused.
}
