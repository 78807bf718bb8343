#pragma once

#include <cstdint>

#include "engine/base/date_time.h"
#include "engine/scene/component.h"

// The root of the game scene. It starts all parts of the game in a fixed order, one step per frame, while the
// input cover blocks touches. It also grants the reward for the time that the player was away.
class GameScene : public Component {
public:
    // Whether a long time between two frames counts as sleep of the computer, which earns an offline reward.
    // False in a game without a window, because tests and tools skip whole days there.
    static inline bool countsGapsAsSleep = true;

    void Started() override;
    void Frame() override;
    void Paused(bool paused) override;

private:
    Routine Start();
    Routine RewardSleep(int64_t secondsAsleep);

    DateTime lastFrameTime_;  // On the steady clock.
};
