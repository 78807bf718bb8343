#pragma once

#include <string>

#include "engine/ui/canvas.h"

class Button;

// For half a second a tap belongs to what the player saw there when he tapped last. The second tap of a hasty
// finger does nothing where a window has opened over the button, where another button or the next row of a
// list has come to lie, or where the button itself says something else by now. Only the place under the
// fingertip rests, until the player taps another button; a finger that keeps tapping there prolongs it.
class LastTaps {
public:
    static void Step();  // once a frame, before the touches
    static bool Rests(Vec2 screen, const Component* widget);
    static void Touch(Vec2 screen);  // a finger came down there
    // A button was tapped that looked so when the finger came down.
    static void Note(Vec2 screen, Button& button, std::string look);
    // What a button says and shows, but for numbers and progress. In a list its whole row counts. One that
    // may be tapped on and on only has its subject.
    static std::string LookOf(const Button& button);
};
