#pragma once

#include "ui/kit/singleton.h"

// The ways to end the game. Each takes the input cover and keeps it.
class Quit : public Singleton<Quit> {
public:
    static void Now();
    static void AfterServerSave();
    static void AfterDeviceSave();  // the server hears at the next start what it lacks
    // For trying what an absence brings: the files say that the player left a day ago.
    static void ADayAgo();
    // Restarts the game in the same process, and forgets the player.
    static void ToTitle();
    static void ToTitleAfterSave();
    static void OpenStore();  // the game stays open below the cover

private:
    Routine SaveEverywhere(void (*leave)());
    Routine SaveOnDevice();
    Routine LoadTitle();
    bool leaving_ = false;
};
