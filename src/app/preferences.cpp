/*
 * Writes the two notification switches to the save store and reads the test mode from Global.
 */
#include "app/preferences.h"

#include "core/global.h"
#include "engine/base/save_store.h"

bool Preferences::GetTest() {
    return Global::TestMode;
}

void Preferences::StartSwitchNotify(bool on) {
    Saves().Save(Global::NotifyKey, on);
}
void Preferences::StartSwitchNightNotify(bool on) {
    Saves().Save(Global::NightNotifyKey, on);
}
