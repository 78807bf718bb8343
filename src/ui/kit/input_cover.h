#pragma once

#include "engine/base/hold.h"

// An invisible surface over the whole screen that blocks all touches while a request runs, the game starts or
// an animation plays. It disappears when the last hold is released. After a moment it shows a spinner.
class InputCover {
public:
    static void Init();  // Creates the cover, which stays for all scenes.
    [[nodiscard]] static Hold Show();
    // Covers the screen during an animation of this length. The spinner waits until the animation is over.
    [[nodiscard]] static Hold ShowForPause(float seconds);
    static void KeepUntilReset();
    // Ends KeepUntilReset and the holds of Show and ShowForPause. Releasing these later changes nothing.
    static void Reset();
    static bool IsOn();

    // Hides the cover until the hold is released, so that the player can always answer a message.
    [[nodiscard]] static Hold Hide();
};
