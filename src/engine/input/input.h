#pragma once

#include <string>
#include <vector>

#include "engine/base/geometry.h"

enum class TouchPhase { None, Began, Moved, Stationary, Ended, Canceled };

// Fingers (or the mouse), keys and typed text, as of this frame. The window feeds it, or a script. Positions
// are in layout points from the screen's lower left corner.
class Input {
public:
    static constexpr int Fingers = 10;  // each keeps its number, from 0 on, while it is down
    static TouchPhase Touch(int finger);
    static Vec2 TouchPosition(int finger);
    static bool Down(int finger);
    // The first finger, which came down while no other touched the screen.
    static TouchPhase Touch();
    static Vec2 TouchPosition();
    static bool TouchBegan() { return Touch() == TouchPhase::Began; }

    static Vec2 MousePosition();  // also while no button is pressed
    static bool MousePressed();   // its button went down in this frame, which counts as a finger, too
    static Vec2 Wheel();          // by how many notches it was turned: right and away from the player

    // A key is the small letter, the digit or the sign that it writes, or one of these.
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
    static bool KeyDown(int key);      // it is held
    static bool KeyPressed(int key);   // it went down in this frame …
    static bool KeyReleased(int key);  // … or up
    static bool BackPressed();

    // What goes into a text, in its order: some characters, or a key that edits or commands. A held key comes
    // again and again. What an input method does with its keys isn't here.
    struct Stroke {
        std::string text;
        int key = 0;
        bool command = false;  // with Control, or Command on a Mac
    };
    static const std::vector<Stroke>& Strokes();
    static const std::string& Composed();  // what an input method holds, and hasn't entered yet

    static bool Attended();  // the player did anything but move the mouse

    // The feeding side.
    static void PressTouch(Vec2 position, int finger = 0);
    static void MoveTouch(Vec2 position, int finger = 0);
    static void ReleaseTouch(bool canceled = false, int finger = 0);
    static void MoveMouse(Vec2 position);
    static void PressMouse();
    static void TurnWheel(Vec2 notches);
    static void PressKey(int key, bool command = false);  // again and again while it is held
    static void ReleaseKey(int key);
    static void PressBack();
    static void Type(std::string text);  // ends a composition
    static void Compose(std::string text);
    // Takes over what was fed since the last frame. A finger changes its phase once a frame, so that no tap
    // is too short to be seen.
    static void BeginFrame();
    static void Clear();  // forgets everything, also fingers and keys that are down
};
