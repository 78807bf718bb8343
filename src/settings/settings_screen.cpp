/*
 * Ties the two panels and their shared popups to the screen, and centers the battle camera on the
 * stage area while the screen is present.
 */
#include "settings/settings_screen.h"

#include "assets/mixer.h"
#include "battle/field/battle_camera.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(SettingsScreen)

void SettingsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    popups_.Bind(bind);
    BindPanels(bind, {&game_, &account_});
}

void SettingsScreen::SetPresent(bool present) {
    PlanScreen::SetPresent(present);
    BattleCamera::CenterOnStage(present ? object->Child("stage") : nullptr);
}

void SettingsScreen::Closed() {
    TabPanelScreen::Closed();
    // Hides an open popup silently, so that the next visit starts without it.
    popups_.Hide();
    Mixer::Apply();  // Stops music that the player has turned down to silence.
}
