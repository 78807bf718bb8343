/*
 * Opens a popup that describes one kind of goods and fits its height to the number of sources.
 * Open fills the detail part before it shows the popup, and uses the Show without texts, so the
 * texts of the popup's file stay.
 */
#include "ui/popups/goods_info_popup.h"

#include <algorithm>

#include "data/records/goods_kinds.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_detail.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(GoodsInfoPopup)

namespace {

constexpr float MaxHeight = 560, SourceHeight = 96;  // The popup of goods with three sources is the highest.

}  // namespace

void GoodsInfoPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("detail", detail_);
}

void GoodsInfoPopup::Open(int type, int id) {
    auto* popup = PopupLayer::Find<GoodsInfoPopup>();
    const GoodsKind* kind = GoodsKind::Find(type, id);
    // A None in the first place means that the goods have no source at all.
    if (!popup || !kind || kind->sources.front() == eMoveType::None) return;
    ButtonSound::Play();
    popup->detail_->Show(type, id);
    const auto unused = std::ranges::count(kind->sources, eMoveType::None);
    // Each unused place takes one source's height away: with two of them, 560 - 96 * 2 = 368.
    popup->SetHeight(MaxHeight - SourceHeight * float(unused));
    popup->Show();
}
