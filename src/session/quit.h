#pragma once

#include <string>

#include "ui/kit/singleton.h"

// Ends the game, or returns to the title. Touches are ignored meanwhile.
class Quit : public Singleton<Quit> {
public:
    static void Now();  // Leaves saving to SaveService::SaveBeforeClosing.
    static void AfterServerSave();
    // The next two are for tests.
    static void AfterDeviceSave();  // The next start sends the server what it lacks.
    static void SimulateDayAway();  // Writes the save files as if the player had left a day ago.
    // Restarts the game in the same process, and clears the player's data from memory.
    static void ToTitle();
    static void ToTitleAfterSave();
    // Shows that this version is too old. The popup's button opens the app store, or quits if there is none.
    static void ShowUpdatePopup(std::string message);

private:
    Routine SaveEverywhere(void (*leave)());
    Routine SaveOnDevice();
    Routine LoadTitle();
    bool leaving_ = false;
};
