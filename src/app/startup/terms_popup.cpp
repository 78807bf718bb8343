#include "app/startup/terms_popup.h"

#include "core/preferences.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(TermsPopup)

void TermsPopup::Bind(Binder& bind) {
    for (size_t i = 0; i < switches_.size(); ++i)
        bind.Part("checks/[" + std::to_string(i) + "]/toggle", switches_[i]);
    bind.Part("confirm", confirm_);
    bind.On("Switch", this, &TermsPopup::Switch);
    bind.On("AcceptAll", this, &TermsPopup::AcceptAll);
    bind.On("Confirm", this, &TermsPopup::Confirm);
}

bool TermsPopup::MayGoOn() const {
    return switches_[0]->On() && switches_[1]->On();
}

void TermsPopup::Refresh() {
    confirm_->SetInteractable(MayGoOn());
}

void TermsPopup::Switch() {
    ButtonSound::Play();
    Refresh();
    Preferences::Set(Switch::Notifications, switches_[2]->On());
    Preferences::Set(Switch::NightNotifications, switches_[3]->On());
}

void TermsPopup::AcceptAll() {
    for (Toggle* toggle : switches_) toggle->Set(true, false);
    Switch();
    constexpr double confirmDelay = 0.4;
    Delay(confirmDelay, [this] {
        if (object->ActiveSelf()) Confirm();
    });
}

void TermsPopup::Confirm() {
    if (!MayGoOn()) return;
    ButtonSound::Play();
    if (onAccepted) onAccepted();
}
