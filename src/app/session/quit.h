#pragma once

#include "engine/scene/component.h"

// The ways to end the game. Each takes the input cover and keeps it.
class Quit : public Component {
public:
    static void Now();
    static void OpenStore();  // the game stays open below the cover
    static void Yesterday();  // the player's record then counts as saved a day ago

    void AfterLocalSave();
    void AfterServerSave();

private:
    Routine SaveLocally();
    Routine SaveEverywhere();
    bool leaving_ = false, saving_ = false;
};
