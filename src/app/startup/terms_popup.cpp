/*
 * Keeps the confirm button in step with the toggles and stores the choices about notifications. A
 * changed toggle goes through OnSwitch, which refreshes the button and writes both preferences,
 * and AcceptAll joins the same path. Confirm hands over to onAccepted, so the owner has to record
 * the consent and hide the popup.
 */
#include "app/startup/terms_popup.h"

#include "core/preferences.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(TermsPopup)

void TermsPopup::Bind(Binder& bind) {
    for (size_t i = 0; i < toggles_.size(); ++i)
        bind.Part("checks/[" + std::to_string(i) + "]/toggle", toggles_[i]);
    bind.Part("confirm", confirm_);
    bind.On("Switch", this, &TermsPopup::OnSwitch);
    bind.On("AcceptAll", this, &TermsPopup::AcceptAll);
    bind.On("Confirm", this, &TermsPopup::Confirm);
}

// The optional toggles 2 and 3 have no say here.
bool TermsPopup::CanConfirm() const {
    return toggles_[0]->IsOn() && toggles_[1]->IsOn();
}

void TermsPopup::Refresh() {
    confirm_->SetInteractable(CanConfirm());
}

void TermsPopup::OnSwitch() {
    ButtonSound::Play();
    Refresh();
    Preferences::Set(Switch::Notifications, toggles_[2]->IsOn());
    Preferences::Set(Switch::NightNotifications, toggles_[3]->IsOn());
}

void TermsPopup::AcceptAll() {
    constexpr bool notify = false;  // OnSwitch is called once for all toggles.
    for (Toggle* toggle : toggles_) toggle->Set(true, notify);
    OnSwitch();
}

void TermsPopup::Confirm() {
    if (!CanConfirm()) return;
    ButtonSound::Play();
    if (onAccepted) onAccepted();
}
