#include "ui/popups/rarity_check_popup.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/goods/goods_item.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(RarityCheckPopup)

void RarityCheckPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("tile", tile_);
    bind.Parts("rarities", switches_);
    bind.On("Switch", [this](const HandlerValue&) { Press([this] { ShowGain(); }); });
}

void RarityCheckPopup::Open(RarityChoice choice, PopupText text) {
    auto* popup = PopupLayer::Find<RarityCheckPopup>();
    if (!popup) return;
    for (size_t i = 0; i < popup->switches_.size(); ++i)
        popup->switches_[i]->Set(choice.rarities >> i & 1, false);
    popup->gain_ = std::move(choice.gain);
    popup->ShowGain();
    if (choice.confirmed) text.yes = [popup, confirmed = choice.confirmed] { confirmed(popup->Rarities()); };
    popup->Show(std::move(text), UseDefaults);
}

int RarityCheckPopup::Rarities() const {
    int mask = 0;
    for (size_t i = 0; i < switches_.size(); ++i) mask |= switches_[i]->On() << i;
    return mask;
}

void RarityCheckPopup::ShowGain() {
    const nGoods gain = gain_ ? gain_(Rarities()) : nGoods();
    tile_->SetData(gain);
    EnableYes(gain.propertyCount > 0);
}
