#pragma once

#include <string>

#include "engine/ui/canvas.h"

class Button;

// Ignores the second tap of a hasty finger if it would press something that the player hasn't seen yet. For
// half a second after a tap, taps there do nothing if a window has opened over the button, if another button
// or list row has moved there, or if the button itself has changed. Only taps within a fingertip of the last
// one are ignored, and each of them prolongs the time. It ends when the player taps another button.
class DoubleTapFilter {
public:
    static void Step();  // Call this once a frame, before the touches.
    static bool ShouldIgnore(Vec2 screen, const Component* widget);
    static void OnTouchBegan(Vec2 screen);  // Call this when a finger comes down.
    // Call this when a button is tapped, with its appearance when the finger came down.
    static void OnTap(Vec2 screen, Button& button, std::string appearance);
    // Returns the texts and the names of the pictures that a button shows, without numbers and progress bars.
    // In a list it includes the whole row. For a button that repeats or allows quick taps it only returns
    // describeAction.
    static std::string AppearanceOf(const Button& button);
};
