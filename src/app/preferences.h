#pragma once

// What the player and the developers have set.
class Preferences {
public:
    static bool GetTest();  // developers play: see Global::TestMode

    static void StartSwitchNotify(bool on);       // news by push message …
    static void StartSwitchNightNotify(bool on);  // … at night too
};
