#include "settings/settings_screen.h"

#include "assets/mixer.h"
#include "battle/field/battle_camera.h"
#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "platform/device.h"
#include "ui/kit/input_cover.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(SettingsScreen)

namespace {

constexpr double BrowserSeconds = 2;  // until it is in front: a second tap would open a second page

}  // namespace

void SettingsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    popups_.Bind(bind);
    BindPanels(bind, {&game_, &account_});
    bind.On("OpenPage", this, &SettingsScreen::OpenPage);
}

void SettingsScreen::Present(bool present) {
    PlanScreen::Present(present);
    BattleCamera::ShowOn(present ? object->Child("stage") : nullptr);
}

void SettingsScreen::Closed() {
    PanelScreen::Closed();
    popups_.Hide();
    Mixer::Apply();
}

Routine SettingsScreen::OpenPage(std::string addressKey) {
    if (Busy()) co_return;
    const InputCover::Held cover = InputCover::Take();
    ButtonSound::Play();
    Service<Device>::Get().OpenPage(LocalizationText::GetText(addressKey));
    co_await RealSeconds(BrowserSeconds);
}
