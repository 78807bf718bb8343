#pragma once

#include "ui/kit/lasting.h"

// The ways to end the game. Each takes the input cover and keeps it.
class Quit : public Lasting<Quit> {
public:
    static void Now();
    static void AfterServerSave();
    // The program stays and begins anew, with nothing in its memory of who played.
    static void ToTitle();
    static void ToTitleAfterSave();
    static void OpenStore();  // the game stays open below the cover

private:
    Routine SaveEverywhere(void (*leave)());
    Routine LoadTitle();
    bool leaving_ = false;
};
