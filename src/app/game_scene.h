#pragma once

#include <cstdint>

#include "engine/base/date_time.h"
#include "engine/scene/component.h"

// The root of the game scene: brings every part of the game up in a fixed order, a step a frame, behind the
// input cover, and rewards the time that the player was away.
class GameScene : public Component {
public:
    // Whether a long gap between two frames counts as sleep of the computer, which is paid. Tests and tools,
    // which have no window, let days pass at once.
    static inline bool paysSleep = true;

    void Started() override;
    void Frame() override;
    void Paused(bool paused) override;

private:
    Routine Start();
    Routine Wake(int64_t secondsAsleep);

    DateTime frameAt_;  // when the last frame was, on the steady clock
};
