#pragma once

#include <string>

#include "engine/base/geometry.h"

enum class TouchPhase { None, Began, Moved, Stationary, Ended, Cancelled };

// The first finger (or the mouse), the back key and typed text, as of this frame. The window feeds it, or a
// script. Positions are in layout points from the screen's lower left corner.
class Input {
public:
    static TouchPhase Touch();
    static Vec2 TouchPosition();
    static bool TouchBegan() { return Touch() == TouchPhase::Began; }
    static bool BackPressed();
    static const std::string& Typed();  // text entered in this frame
    static bool KeyPressed(int key);    // Backspace and Return, see below
    enum Key { Backspace = 8, Return = 13 };

    // The feeding side.
    static void PressTouch(Vec2 position);
    static void MoveTouch(Vec2 position);
    static void ReleaseTouch(bool cancelled = false);
    static void PressBack();
    static void Type(std::string text);
    static void PressKey(int key);
    // Takes over what was fed since the last frame. The touch changes its phase once a frame, so that no tap
    // is too short to be seen.
    static void BeginFrame();
    static void Clear();  // forgets everything, also a finger that is down
};
