/*
 * Writes the two notification switches into the saves, and tells whether Global::TestMode is on.
 */
#include "app/setting_mgr.h"

#include "core/global.h"
#include "engine/base/save_store.h"

bool SettingMgr::SGetTest() {
    return Global::TestMode;
}

void SettingMgr::StartSwitchNotify(bool on) {
    Saves().Save(Global::ES3_Notify, on);
}
void SettingMgr::StartSwitchNightNotify(bool on) {
    Saves().Save(Global::ES3_NightNotify, on);
}
