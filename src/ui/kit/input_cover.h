#pragma once

#include "engine/base/hold.h"

// The input cover: one full-screen sheet over everything that swallows every touch while a request, a
// start-up or a transition is under way. It goes when the last hold is released.
class InputCover {
public:
    static void Init();  // finds or makes the one cover, which survives changes of scene
    [[nodiscard]] static Hold Take();
    // Holds it that long on purpose: it doesn't look like waiting until then.
    [[nodiscard]] static Hold Pause(float seconds);
    static void KeepUntilReset();
    static void Reset();  // drops every hold; later releases of dropped holds change nothing
    static bool IsOn();

    // Hides the cover while this is held, so that a message can always be answered.
    [[nodiscard]] static Hold PutAside();
};
