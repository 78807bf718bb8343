#pragma once

#include <string>

#include "engine/ui/canvas.h"

class Button;

// Ignores the second tap of a hasty finger if it would press something that the player hasn't seen yet. When
// a window opens over the tapped button, another button or list row moves there, or the button itself
// changes, taps there press no button for half a second, and then until the finger has paused for a third of
// a second. A button that allows quick taps doesn't wait for the pause. Only taps within half a fingertip of
// the first one are ignored, until the player taps a button farther away.
class DoubleTapFilter {
public:
    static void Step();  // Call this once a frame, before the touches.
    static bool ShouldIgnore(Vec2 screen, const Component* widget);
    static void OnTouchBegan(Vec2 screen);  // Call this when a finger comes down, after ShouldIgnore.
    // Call this when a button is tapped, with its appearance when the finger came down.
    static void OnTap(Vec2 screen, Button& button, std::string appearance);
    // Returns the text of the button's describeAction, then the texts and the names of the pictures that it
    // shows, without numbers and progress bars. In a list it includes the whole row. For a button that
    // repeats or allows quick taps it only returns the text of describeAction.
    static std::string AppearanceOf(const Button& button);
};
