#include "ui/popups/owned_effects_popup.h"

#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"

REGISTER_COMPONENT(OwnedEffectsPopup)

void OwnedEffectsPopup::Bind(Binder& bind) {
    bind.Part("txtTitle", txtTitle);
    bind.Part("Sv", sv_);
    BindClose(bind);
}

void OwnedEffectsPopup::OpenPopupHaveEfc(std::string title, const OrderedMap<eEffectType, int64_t>& effects) {
    txtTitle->SetText(std::move(title));
    rows_.Begin(sv_->Content());
    for (const auto& [type, value] : effects)
        if (value > 0)
            rows_.Add(FormatString::TextEffectTitle(type), FormatString::TextEffectValue(type, value));
    rows_.End();
    Open();
}
