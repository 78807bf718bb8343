#pragma once

#include "engine/scene/component.h"

// The root of the game scene. It starts all parts of the game in a fixed order, one step per frame, while the
// input cover blocks touches. It also grants the reward for the time that the player was away.
class GameScene : public Component {
public:
    void Started() override;

private:
    Routine Start();
};
