#include "settings/settings_screen.h"

#include <algorithm>

#include "assets/mixer.h"
#include "battle/field/battle_camera.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "platform/device.h"
#include "session/language.h"
#include "session/save_service.h"
#include "settings/account_panel.h"
#include "settings/game_panel.h"
#include "ui/kit/input_cover.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/message_popup.h"

REGISTER_COMPONENT(SettingsScreen)

namespace {

constexpr struct {
    const char* name;
    int code;
} popupRows[] = {{"helpPopup", 200412}, {"languagePopup", 200411}, {"namePopup", 200410}};

// In the order of their rows.
constexpr eLanguage languages[] = {eLanguage::English, eLanguage::Korean, eLanguage::Japanese,
                                   eLanguage::ChineseTraditional};

constexpr double BrowserSeconds = 2;  // until it is in front: a second tap would open a second page

}  // namespace

void SettingsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("sheet/game", game_);
    bind.Part("sheet/account", account_);
    for (size_t i = 0; i < popups_.size(); ++i) bind.Part(popupRows[i].name, popups_[i]);
    bind.Parts("languagePopup/languages", languages_);
    bind.On("AskLanguage", this, &SettingsScreen::AskLanguage);
    bind.On("ApplyLanguage", this, &SettingsScreen::ApplyLanguage);
    bind.On("AskHelp", [this](const HandlerValue&) { ShowPopup(HelpDesk); });
    bind.On("ClosePopup", this, &SettingsScreen::ClosePopup);
    bind.On("SaveNow", this, &SettingsScreen::SaveNow);
    bind.On("OpenPage", this, &SettingsScreen::OpenPage);
}

void SettingsScreen::Present(bool present) {
    PlanScreen::Present(present);
    BattleCamera::ShowOn(present ? object->Child("stage") : nullptr);
}

void SettingsScreen::TabEntered() {
    account_->Clear();
}

void SettingsScreen::Draw() {
    game_->Draw();
    account_->Draw();
}

void SettingsScreen::Closed() {
    for (Object* popup : popups_) popup->SetActive(false);
    Mixer::Apply();
}

int SettingsScreen::InnerView() const {
    for (size_t i = 0; i < popups_.size(); ++i)
        if (popups_[i]->ActiveSelf()) return popupRows[i].code;
    return 0;
}

void SettingsScreen::ShowPopup(Popup popup) {
    ButtonSound::Play();
    popups_[popup]->SetActive(true);
    ViewChanges::Note();
}

void SettingsScreen::ClosePopup() {
    ButtonSound::Play();
    for (Object* popup : popups_) popup->SetActive(false);
    ViewChanges::Note();
}

void SettingsScreen::AskLanguage() {
    const auto saved = std::ranges::find(languages, Language::Saved()) - std::begin(languages);
    languages_[static_cast<size_t>(saved) % std::size(languages)]->Set(true,
                                                                       false);  // an unknown one is English
    ShowPopup(Languages);
}

// The texts of all languages came at the start, so nothing has to be fetched.
void SettingsScreen::ApplyLanguage() {
    const eLanguage chosen = languages[std::ranges::find_if(languages_, &Toggle::On) - languages_.begin()];
    if (chosen != Language::Saved()) Language::Choose(chosen);
    ClosePopup();
}

void SettingsScreen::SaveNow() {
    if (Busy()) return;
    ButtonSound::Play();
    SaveService::Then(AfterSave::Setting, [] { MessagePopup::Say("msg_saved"); });
}

Routine SettingsScreen::OpenPage(std::string addressKey) {
    if (Busy()) co_return;
    const InputCover::Held cover = InputCover::Take();
    ButtonSound::Play();
    Service<Device>::Get().OpenPage(LocalizationText::GetText(addressKey));
    co_await RealSeconds(BrowserSeconds);
}
