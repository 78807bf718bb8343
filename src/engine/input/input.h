#pragma once

#include <string>
#include <vector>

#include "engine/base/geometry.h"

enum class TouchPhase { None, Began, Moved, Stationary, Ended, Canceled };

// The touches, keys and typed text of the current frame. They come from the window or from a script.
// Positions are in layout points from the screen's lower left corner.
class Input {
public:
    static constexpr int MaxFingers = 10;

    // `finger` is an index. A finger keeps it as long as it is down.
    static TouchPhase Touch(int finger);
    static Vec2 TouchPosition(int finger);
    static bool IsFingerDown(int finger);
    // These are for the finger that touched the screen first. When it is lifted, another one takes its place.
    static TouchPhase Touch();
    static Vec2 TouchPosition();
    static bool HasTouchBegun() { return Touch() == TouchPhase::Began; }

    static Vec2 MousePosition();
    static Vec2 Wheel();  // Notches to the right and away from the player.

    // Keys that type an ASCII character have its code, with small letters. Of the others, the window reports
    // only those that are listed here.
    enum Key {
        Backspace = 8,
        Return = 13,
        Delete = 127,
        ArrowLeft = 256,
        ArrowRight,
        ArrowUp,
        ArrowDown,
        Home,
        End
    };
    static bool IsKeyDown(int key);      // True as long as the key is down.
    static bool IsKeyPressed(int key);   // True in the frame in which the key goes down.
    static bool IsKeyReleased(int key);  // True in the frame in which the key goes up.
    static bool IsBackPressed();

    // Input for a text field: typed characters, or a key such as Backspace. A key that is held down repeats.
    // Keys that an input method uses aren't included.
    struct Keystroke {
        std::string text;
        int key = 0;
        bool command = false;  // True if Control is held, or Command on a Mac.
    };
    static const std::vector<Keystroke>& Keystrokes();
    static const std::string& Composition();  // The text in an input method that isn't entered yet.

    static bool HasPlayerInput();  // Moving the mouse doesn't count.

    // The window and scripts report input with these functions.
    static void PressTouch(Vec2 position, int finger = 0);
    static void MoveTouch(Vec2 position, int finger = 0);
    static void ReleaseTouch(bool canceled = false, int finger = 0);
    static void MoveMouse(Vec2 position);
    static void TurnWheel(Vec2 notches);
    static void PressKey(int key, bool command = false);  // Called repeatedly while the key is held.
    static void ReleaseKey(int key);
    static void PressBack();
    static void Type(std::string text);  // Ends the composition.
    static void SetComposition(std::string text);
    // Begins a frame, whose input is what was reported since the last one. The phase of a finger changes at
    // most once in a frame, so that even a very short tap is noticed.
    static void BeginFrame();
    static void Clear();  // Drops all input, and forgets which fingers and keys are down.
};
