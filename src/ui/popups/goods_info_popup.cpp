#include "ui/popups/goods_info_popup.h"

#include "data/records/goods_kinds.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "ui/goods/goods_detail.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/popup_layer.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(GoodsInfoPopup)

void GoodsInfoPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("detail", detail_);
}

void GoodsInfoPopup::Open(int type, int id) {
    auto* popup = PopupLayer::Find<GoodsInfoPopup>();
    if (!popup) return;
    ButtonSound::Play();
    const GoodsKind* kind = GoodsKind::Find(type, id);
    if (kind && kind->sources.front() != eMoveType::None) {
        popup->detail_->Show(type, id);
        popup->Show();
    } else if (std::string name = FormatString::GetGoodsName(type, id); !name.empty()) {
        const std::string description = FormatString::GetGoodsDescription(type, id);
        constexpr float seconds = 1;
        Toast::Open(description.empty() ? name : name + "\n" + description, seconds);
    }
}
