/*
 * Lets the player select rarities with toggles and shows the goods to gain for them. The toggles
 * themselves hold the selection; SelectedRarityMask turns them into a mask for both the preview
 * and the confirmation. ShowGain runs on opening and after each switch.
 */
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
    bind.Parts("rarities", toggles_);
    bind.On("Switch", [this](const HandlerValue&) { RunWithSound([this] { ShowGain(); }); });
}

void RarityCheckPopup::Open(RarityChoice choice, PopupText text) {
    auto* popup = PopupLayer::Find<RarityCheckPopup>();
    if (!popup) return;
    // Toggle i stands for bit i: a mask of 5 (binary 101) turns on the first and the third toggle.
    for (size_t i = 0; i < popup->toggles_.size(); ++i)
        popup->toggles_[i]->Set(choice.rarityMask >> i & 1, false);
    // Must be replaced before ShowGain, which would otherwise ask the function of the previous
    // opening.
    popup->getGain_ = std::move(choice.getGain);
    popup->ShowGain();
    // The mask is read when the action runs, so it includes what the player has switched since the
    // opening.
    if (choice.onConfirm)
        text.yes = [popup, onConfirm = choice.onConfirm] { onConfirm(popup->SelectedRarityMask()); };
    popup->Show(std::move(text), ItemDefaults);
}

int RarityCheckPopup::SelectedRarityMask() const {
    int mask = 0;
    for (size_t i = 0; i < toggles_.size(); ++i) mask |= toggles_[i]->IsOn() << i;
    return mask;
}

void RarityCheckPopup::ShowGain() {
    const nGoods gain = getGain_ ? getGain_(SelectedRarityMask()) : nGoods();
    tile_->SetData(gain);
    EnableYes(gain.propertyCount > 0);
}
