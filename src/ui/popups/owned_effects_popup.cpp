#include "ui/popups/owned_effects_popup.h"

#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"
#include "ui/popups/popup_layer.h"

REGISTER_COMPONENT(OwnedEffectsPopup)

void OwnedEffectsPopup::Bind(Binder& bind) {
    GamePopup::Bind(bind);
    bind.Part("list", list_);
}

void OwnedEffectsPopup::Open(std::string title, const OrderedMap<eEffectType, int64_t>& effects) {
    auto* popup = PopupLayer::Find<OwnedEffectsPopup>();
    if (!popup) return;
    EffectRows& rows = popup->rows_;
    rows.Begin(popup->list_->Content());
    for (const auto& [type, value] : effects)
        if (value > 0)
            rows.Add(FormatString::TextEffectTitle(type), FormatString::TextEffectValue(type, value));
    rows.End();
    popup->Show({.title = std::move(title)}, {});
}
