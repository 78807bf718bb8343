#pragma once

#include <string>

#include "ui/kit/singleton.h"

// The ways to end the game. Each takes the input cover and keeps it.
class Quit : public Singleton<Quit> {
public:
    static void Now();
    static void AfterServerSave();
    static void AfterDeviceSave();  // the server hears at the next start what it lacks
    // Changes the files as if the player had left a day ago, to try what an absence brings.
    static void ADayAgo();
    // Restarts the game in the same process, and forgets the player.
    static void ToTitle();
    static void ToTitleAfterSave();
    // Tells that this version is too old. The popup stays, and leads to the store where there is one.
    static void AskToUpdate(std::string message);

private:
    Routine SaveEverywhere(void (*leave)());
    Routine SaveOnDevice();
    Routine LoadTitle();
    bool leaving_ = false;
};
