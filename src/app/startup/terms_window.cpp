#include "app/startup/terms_window.h"

#include "assets/sound_mgr.h"
#include "core/global.h"
#include "core/localization_text.h"
#include "engine/base/save_store.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "platform/device.h"

REGISTER_COMPONENT(TermsWindow)

namespace {

constexpr const char* acceptedKey = "Terms";

void Press() {
    SoundMgr::PlaySfxUi(SoundName::BtnPress);
}

void OpenPage(const char* addressKey) {
    Press();
    Service<Device>::Get().OpenPage(LocalizationText::GetText(addressKey));
}

}  // namespace

bool TermsWindow::Accepted() {
    return Saves().Load(acceptedKey, false, Global::ES3_StartMain);
}

void TermsWindow::Bind(Binder& bind) {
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

void TermsWindow::KeepNews() {
    Saves().Save(Global::ES3_Notify, toggleTermsCheck[2]->On());
    Saves().Save(Global::ES3_NightNotify, toggleTermsCheck[3]->On());
}

void TermsWindow::CheckTermsInteractive() {
    Press();
    Refresh();
    KeepNews();
}

void TermsWindow::CheckAllTermsInteractive() {
    for (Toggle* toggle : toggleTermsCheck) toggle->Set(true, false);
    CheckTermsInteractive();
}

void TermsWindow::TermsCheck() {
    if (!MayGoOn()) return;
    Press();
    Saves().Save(acceptedKey, true, Global::ES3_StartMain);
    if (onAccepted) onAccepted();
}

void TermsWindow::Terms1OpenURL() {
    OpenPage(Global::MURL_Terms);
}
void TermsWindow::Terms2OpenURL() {
    OpenPage(Global::MURL_Privacy);
}
