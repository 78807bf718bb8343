#pragma once

#include "data/store/changes.h"
#include "ui/kit/manager.h"

// The root of the game scene: brings every part of the game up in a fixed order, a step a frame, behind the
// input cover, and rewards the time that the player was away.
class GameScene : public Manager<GameScene> {
public:
    void Started() override;

private:
    Routine Start();
    Listening notice_;
};
