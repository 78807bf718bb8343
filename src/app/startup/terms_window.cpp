/*
 * Ties four checkboxes to a confirm button, two notification switches and two pages that open
 * through the device. A changed checkbox ends in CheckTermsInteractive, which updates the button
 * and passes on both switches, whichever box was touched. TermsCheck passes control to onAccepted
 * and stores nothing itself.
 */
#include "app/startup/terms_window.h"

#include "app/preferences.h"
#include "assets/sounds.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "platform/device.h"

REGISTER_COMPONENT(TermsWindow)

namespace {

void Press() {
    Sounds::PlayInterface(SoundName::BtnPress);
}

void OpenPage(const char* addressKey) {
    Press();
    Service<Device>::Get().OpenPage(LocalizationText::GetText(addressKey));
}

}  // namespace

void TermsWindow::Bind(Binder& bind) {
    // The order of the checks in the screen file matters: 0 and 1 are required, 2 and 3 go to the
    // notification switches.
    for (size_t i = 0; i < toggleTermsCheck.size(); ++i)
        bind.Part("checks/[" + std::to_string(i) + "]/toggle", toggleTermsCheck[i]);
    bind.Part("termsConfirm", termsConfirm);
    bind.On("CheckTermsInteractive", this, &TermsWindow::CheckTermsInteractive);
    bind.On("CheckAllTermsInteractive", this, &TermsWindow::CheckAllTermsInteractive);
    bind.On("TermsCheck", this, &TermsWindow::TermsCheck);
    bind.On("Terms1OpenURL", this, &TermsWindow::Terms1OpenURL);
    bind.On("Terms2OpenURL", this, &TermsWindow::Terms2OpenURL);
}

bool TermsWindow::MayGoOn() const {
    return toggleTermsCheck[0]->On() && toggleTermsCheck[1]->On();
}

void TermsWindow::Refresh() {
    termsConfirm->SetInteractable(MayGoOn());
}

void TermsWindow::CheckTermsInteractive() {
    Press();
    Refresh();
    Preferences::StartSwitchNotify(toggleTermsCheck[2]->On());
    Preferences::StartSwitchNightNotify(toggleTermsCheck[3]->On());
}

void TermsWindow::CheckAllTermsInteractive() {
    // The false keeps each toggle from reporting its change, so the sound and the switches run
    // once instead of four times.
    for (Toggle* toggle : toggleTermsCheck) toggle->Set(true, false);
    CheckTermsInteractive();
}

void TermsWindow::TermsCheck() {
    if (!MayGoOn()) return;
    Press();
    if (onAccepted) onAccepted();
}

void TermsWindow::Terms1OpenURL() {
    OpenPage(Global::TermsUrlKey);
}
void TermsWindow::Terms2OpenURL() {
    OpenPage(Global::PrivacyUrlKey);
}
