#pragma once

#include "engine/scene/component.h"

// The root of the game scene: brings every part of the game up in a fixed order, a step a frame, behind the
// input cover, and rewards the time that the player was away.
class GameScene : public Component {
public:
    void Started() override;

private:
    Routine Start();
};
