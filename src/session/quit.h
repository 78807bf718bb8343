#pragma once

#include <string>

#include "ui/kit/singleton.h"

// Ends the game. Touches are ignored meanwhile.
class Quit : public Singleton<Quit> {
public:
    static void Now();  // Leaves saving to SaveService::SaveBeforeClosing.
    static void AfterServerSave();
    // The next two aren't used by the game today.
    static void AfterDeviceSave();  // The next start sends the server what it lacks.
    static void SimulateDayAway();  // Writes the save files as if the player had left a day ago.
    // Shows that this version is too old. The popup's button opens the app store, or quits if there is none.
    static void ShowUpdatePopup(std::string message);

private:
    Routine SaveEverywhere();
    Routine SaveOnDevice();
    bool leaving_ = false;
};
