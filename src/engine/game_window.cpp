#include "engine/game_window.h"

#include <SDL.h>
#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "engine/art/picture.h"
#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/draw/screen.h"
#include "engine/ui/widgets.h"

namespace {

constexpr int MinWidth = 780, MinHeight = 360;
constexpr int BorderWidth = 10, BorderHeight = 40;  // About the size of the borders that desktops add.

struct WindowSize {
    int width = 0, height = 0;
    bool operator==(const WindowSize&) const = default;
};

SDL_Window* window = nullptr;
std::string stateFile;     // Empty: the window's state isn't saved.
WindowSize normalSize;     // The size while the window is neither maximized nor in full screen.
WindowSize maximizedSize;  // The size when it was last maximized.
bool maximized = false;    // Keeps its value in full screen, to restore it later.

bool HasFlag(Uint32 flag) {
    return SDL_GetWindowFlags(window) & flag;
}

void RememberSize() {
    if (GameWindow::IsFullScreen() || GameWindow::IsMinimized()) return;
    WindowSize size;
    SDL_GetWindowSize(window, &size.width, &size.height);
    // A maximized window that was minimized comes back without this flag, so it is recognized by its size.
    if (HasFlag(SDL_WINDOW_MAXIMIZED)) maximizedSize = size;
    maximized = size == maximizedSize;
    if (!maximized) normalSize = size;
}

// Reads "1560 720 maximised full" and returns the flags for the last two words.
Uint32 ReadState(int& width, int& height) {
    std::string text;
    if (stateFile.empty() || !Files::Read(stateFile, text)) return 0;
    const auto words = Text::Split(Text::Trim(text), ' ');
    int savedWidth = 0, savedHeight = 0;
    if (words.size() < 2 || !Text::ToInt(words[0], savedWidth) || !Text::ToInt(words[1], savedHeight))
        return 0;
    if (savedWidth < MinWidth || savedHeight < MinHeight) return 0;
    width = savedWidth;
    height = savedHeight;
    maximized = std::ranges::count(words, "maximised") > 0;
    const bool full = std::ranges::count(words, "full") > 0;
    return (maximized ? SDL_WINDOW_MAXIMIZED : 0) | (full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void WriteState() {
    if (stateFile.empty()) return;
    RememberSize();
    Files::Write(stateFile,
                 fmt::format("{} {}{}{}\n", normalSize.width, normalSize.height,
                             maximized ? " maximised" : "", GameWindow::IsFullScreen() ? " full" : ""));
}

void FitToDisplay(int& width, int& height) {
    SDL_Rect usable;
    if (SDL_GetDisplayUsableBounds(0, &usable) != 0) return;
    const float scale = std::min(
        {1.f, float(usable.w - BorderWidth) / float(width), float(usable.h - BorderHeight) / float(height)});
    width = int(float(width) * scale);
    height = int(float(height) * scale);
}

}  // namespace

void GameWindow::SetStateFile(std::string file) {
    stateFile = std::move(file);
}

bool GameWindow::Open(const std::string& title, int width, int height, bool visible, std::string& error) {
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    SDL_SetHint(SDL_HINT_RENDER_VSYNC, visible ? "1" : "0");
    // A click that gives the window the focus also presses the button under it.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // Otherwise some desktops turn off the effects of all windows while the game is open.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    if (!visible) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        // Ctrl+C ends the program, because nobody waits for the event that would replace it.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    }
    // Desktops use these names to group windows and to find their icons.
    for (const char* variable : {"SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"})
        if (!title.empty()) SDL_setenv(variable, title.c_str(), 0);
    bool opened = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    // Without a display SDL opens an invisible window instead of failing.
    if (opened && visible && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) {
        const std::string driver = SDL_GetCurrentVideoDriver();
        opened = driver != "offscreen" && driver != "dummy";
    }
    if (!opened) {
        error = "There is no display to open the game's window on.";
        return false;
    }
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // Drawing from back to front needs no depth buffer.
    maximized = false;
    maximizedSize = {};
    Uint32 flags = visible ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : SDL_WINDOW_HIDDEN;
    flags |= ReadState(width, height);
    if (visible) FitToDisplay(width, height);
    normalSize = {width, height};
    window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    if (!window) error = fmt::format("The game's window can't be opened: {}.", SDL_GetError());
    return window != nullptr;
}

void GameWindow::Close() {
    if (!window) return;
    WriteState();
    SDL_DestroyWindow(window);
    window = nullptr;
    stateFile.clear();
}

SDL_Window* GameWindow::SdlWindow() {
    return window;
}

void GameWindow::SetIconAndMinSize(const Picture& icon) {
    SDL_SetWindowMinimumSize(window, MinWidth, MinHeight);
    if (icon.width == 0) return;
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(icon.rgba.data()), icon.width, icon.height,
                                           32, icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    if (surface) SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

bool GameWindow::HandleEvent(const SDL_Event& event) {
    if (event.type == SDL_WINDOWEVENT) RememberSize();
    if (event.type != SDL_KEYDOWN) return false;
    const SDL_Keysym& key = event.key.keysym;
    if (key.sym != SDLK_F11 && !(key.sym == SDLK_RETURN && key.mod & KMOD_ALT)) return false;
    if (!event.key.repeat) SetFullScreen(!IsFullScreen());
    return true;
}

bool GameWindow::IsFullScreen() {
    return HasFlag(SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void GameWindow::SetFullScreen(bool full) {
    if (HasFlag(SDL_WINDOW_HIDDEN)) return;  // The game is drawn off screen.
    RememberSize();
    SDL_SetWindowFullscreen(window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    if (!full && maximized) SDL_MaximizeWindow(window);
}

Vec2 GameWindow::Size() {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    return {float(std::max(width, 1)), float(std::max(height, 1))};
}

bool GameWindow::IsMinimized() {
    return HasFlag(SDL_WINDOW_MINIMIZED);
}

int GameWindow::DisplayRate() {
    SDL_DisplayMode mode;
    const bool known =
        SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window), &mode) == 0 && mode.refresh_rate > 0;
    return known ? mode.refresh_rate : 60;
}

void GameWindow::UpdateSafeMargin() {
    // Without an on-screen keyboard this is a desktop. Its unusable area is the task bar, which a full screen
    // covers.
    if (!SDL_HasScreenKeyboardSupport()) return;
    const int display = SDL_GetWindowDisplayIndex(window);
    SDL_Rect whole, usable;
    if (SDL_GetDisplayBounds(display, &whole) != 0 || SDL_GetDisplayUsableBounds(display, &usable) != 0)
        return;
    const bool coversDisplay = Size() == Vec2{float(whole.w), float(whole.h)};
    const auto points = [&](int pixels) {
        return coversDisplay ? float(std::max(pixels, 0)) * Screen::Height / float(whole.h) : 0;
    };
    const int left = usable.x - whole.x, top = usable.y - whole.y;
    Screen::SetSafeMargin(
        {points(left), points(top), points(whole.w - usable.w - left), points(whole.h - usable.h - top)});
}

// Shows the device's keyboard while a text field has the focus, and tells it where the field is, so that the
// keyboard's suggestions appear beside the field.
void GameWindow::UpdateTextInput() {
    constexpr float keyboardFraction = 0.6f;  // The keyboard's estimated height, since SDL reports none.
    Screen::SetKeyboardHeight(SDL_IsScreenKeyboardShown(window) ? keyboardFraction * Screen::Height : 0);
    const bool typing = TextField::IsAnyFocused();
    static Rect reportedField;
    const Rect field = TextField::TypingArea();
    const bool moved = reportedField != field;
    reportedField = field;
    if (moved && typing) {
        const float scale = Size().y / Screen::Height;
        SDL_Rect rect{int(field.x * scale), int((Screen::Height - field.Top()) * scale),
                      int(field.width * scale), int(field.height * scale)};
        SDL_SetTextInputRect(&rect);
    }
    if (typing == bool(SDL_IsTextInputActive())) return;
    if (typing)
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}
