#pragma once

#include <string>

#include "engine/base/geometry.h"

struct Picture;
struct SDL_Window;
union SDL_Event;

// The game's window. It can also be hidden, so that the game is drawn off screen.
class GameWindow {
public:
    // The file stores the window's size and whether it is maximized or in full screen, for the next Open.
    static void SetStateFile(std::string file);
    // Scales the window down if it is too large for the display. On failure it returns false and sets `error`
    // to a sentence for the player.
    static bool Open(const std::string& title, int width, int height, bool visible, std::string& error);
    static void Close();
    static SDL_Window* SdlWindow();  // Null if there is no window.

    // Must be called after Renderer::Open, which creates the window anew.
    static void SetIconAndMinSize(const Picture& icon);
    // Switches to or from full screen when F11 or Alt+Return is pressed, and returns true for these keys.
    static bool HandleEvent(const SDL_Event& event);
    static bool IsFullScreen();
    static void SetFullScreen(bool full);
    static Vec2 Size();
    static bool IsMinimized();
    static int DisplayRate();  // Refreshes per second.
    // Sets Screen's safe margin to the parts of a phone's display that are covered, as by a camera.
    static void UpdateSafeMargin();
    static void UpdateTextInput();  // Shows or hides the device's keyboard.
};
