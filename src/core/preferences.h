#pragma once

#include <array>
#include <cstddef>

// The settings that the player turns on and off. To add one, add its name here and its row to SwitchTable.
// The settings screen then shows it.
enum class Switch {
    Shake,
    DamageNumbers,
    SkillEffects,
    LowGraphics,
    AutoSleep,  // Opens the SleepScreen after some minutes without input.
    Notifications,
    NightNotifications  // Allows notifications from 9 p.m. to 8 a.m., too.
};

struct SwitchRow {
    Switch id;
    const char* saveKey;
    bool isOnByDefault;
    const char* textKey;
};

inline constexpr auto SwitchTable = std::to_array<SwitchRow>({
    {Switch::Shake, "shake", true, "setting_shake"},
    {Switch::DamageNumbers, "dmgtxt", true, "setting_damage"},
    {Switch::SkillEffects, "skilleffect", true, "setting_skill"},
    {Switch::LowGraphics, "lowoption", false, "setting_lowoption"},
    {Switch::AutoSleep, "autosleep", true, "setting_autosleep"},
    {Switch::Notifications, "notify", false, "setting_push"},
    {Switch::NightNotifications, "nightNotify", false, "setting_pushnight"},
});

// The state of all switches on this device. Reading it is fast enough for every frame.
class Preferences {
public:
    static void Load();  // Reads the saved states.
    static bool IsOn(Switch id) { return isOn_[Index(id)]; }
    static void Set(Switch id, bool on);  // Changes the state and saves it.

private:
    static constexpr size_t Index(Switch id) { return size_t(id); }
    static inline std::array isOn_ = [] {
        std::array<bool, SwitchTable.size()> on{};
        for (const SwitchRow& row : SwitchTable) on[Index(row.id)] = row.isOnByDefault;
        return on;
    }();
};
