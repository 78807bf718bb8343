#pragma once

#include <string>

#include "engine/base/geometry.h"

enum class TouchPhase { None, Began, Moved, Stationary, Ended, Cancelled };

// Fingers (or the mouse), the back key and typed text, as of this frame. The window feeds it, or a script.
// Positions are in layout points from the screen's lower left corner.
class Input {
public:
    static constexpr int Fingers = 10;  // each keeps its number, from 0 on, while it is down
    static TouchPhase Touch(int finger);
    static Vec2 TouchPosition(int finger);
    static bool Down(int finger);
    // Of the first finger: one that comes down beside another is not the first.
    static TouchPhase Touch();
    static Vec2 TouchPosition();
    static bool TouchBegan() { return Touch() == TouchPhase::Began; }
    static bool BackPressed();
    static const std::string& Typed();     // text entered in this frame
    static const std::string& Composed();  // what an input method holds, and hasn't entered yet
    static bool KeyPressed(int key);       // Backspace and Return, see below
    enum Key { Backspace = 8, Return = 13 };

    // The feeding side.
    static void PressTouch(Vec2 position, int finger = 0);
    static void MoveTouch(Vec2 position, int finger = 0);
    static void ReleaseTouch(bool cancelled = false, int finger = 0);
    static void PressBack();
    static void Type(std::string text);  // ends a composition
    static void Compose(std::string text);
    static void PressKey(int key);
    // Takes over what was fed since the last frame. A finger changes its phase once a frame, so that no tap
    // is too short to be seen.
    static void BeginFrame();
    static void Clear();  // forgets everything, also fingers that are down
};
