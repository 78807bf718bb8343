#pragma once

#include <string>

#include "engine/base/geometry.h"

struct Picture;
struct SDL_Window;
union SDL_Event;

// What the game is drawn on: its window, or a hidden one off screen.
class GameWindow {
public:
    // Lets the window open as it was closed: in the same size, maximized or in full screen. The file stores
    // that.
    static void OpenAsLeft(std::string file);
    // Smaller than wanted, in the same shape, where the display has no room for it. A false answer comes with
    // one clear sentence in `error`.
    static bool Open(const std::string& title, int width, int height, bool seen, std::string& error);
    static void Close();
    static SDL_Window* Handle();  // null without one

    static void Dress(const Picture& icon);      // once there are graphics: they make the window anew
    static bool Handle(const SDL_Event& event);  // true: it was the key for the full screen
    static bool IsFull();
    static void SetFull(bool full);
    static Vec2 Size();
    static bool Minimized();
    static int DisplayRate();
    static void TellSafeMargin();  // what the device holds back of a window that covers it
    static void FollowTyping();    // opens and closes the device's keyboard
};
