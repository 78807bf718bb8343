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

constexpr int LeastWidth = 780, LeastHeight = 360;
constexpr int FrameWidth = 10, FrameHeight = 40;  // about as much as any desktop draws around a window

SDL_Window* window = nullptr;
std::string shapeFile;                // empty: nothing is remembered
int plainWidth = 0, plainHeight = 0;  // while it isn't in full screen

bool IsFull() {
    return SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
}

void NotePlainSize() {
    if (!IsFull()) SDL_GetWindowSize(window, &plainWidth, &plainHeight);
}

// "1560 720 full"
bool ReadShape(int& width, int& height) {
    std::string text;
    if (shapeFile.empty() || !Files::Read(shapeFile, text)) return false;
    const auto words = Text::Split(Text::Trim(text), ' ');
    int w = 0, h = 0;
    if (words.size() < 2 || !Text::ToInt(words[0], w) || !Text::ToInt(words[1], h)) return false;
    if (w < LeastWidth || h < LeastHeight) return false;
    width = w;
    height = h;
    return words.size() > 2;
}

void WriteShape() {
    if (shapeFile.empty()) return;
    NotePlainSize();
    Files::Write(shapeFile, fmt::format("{} {}{}\n", plainWidth, plainHeight, IsFull() ? " full" : ""));
}

void FitDisplay(int& width, int& height) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return;
    const float share = std::min(
        {1.f, float(room.w - FrameWidth) / float(width), float(room.h - FrameHeight) / float(height)});
    width = int(float(width) * share);
    height = int(float(height) * share);
}

}  // namespace

void GameWindow::OpenAsLeft(std::string file) {
    shapeFile = std::move(file);
}

bool GameWindow::Open(const std::string& title, int width, int height, bool seen, std::string& error) {
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    SDL_SetHint(SDL_HINT_RENDER_VSYNC, seen ? "1" : "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    if (!seen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // Desktops tell windows apart, and find their names and icons, by these.
    for (const char* variable : {"SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"})
        if (!title.empty()) SDL_setenv(variable, title.c_str(), 0);
    bool opened = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    // Without a display SDL falls back to a picture that nobody sees.
    if (opened && seen && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) {
        const std::string driver = SDL_GetCurrentVideoDriver();
        opened = driver != "offscreen" && driver != "dummy";
    }
    if (!opened) {
        error = "There is no display to open the game's window on.";
        return false;
    }
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // nobody asks for it: what lies in front is drawn last
    const bool full = ReadShape(width, height);
    if (seen) FitDisplay(width, height);
    plainWidth = width;
    plainHeight = height;
    Uint32 flags = seen ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : SDL_WINDOW_HIDDEN;
    if (full) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    if (!window) error = fmt::format("The game's window can't be opened: {}.", SDL_GetError());
    return window != nullptr;
}

void GameWindow::Close() {
    if (!window) return;
    WriteShape();
    SDL_DestroyWindow(window);
    window = nullptr;
    shapeFile.clear();
}

SDL_Window* GameWindow::Handle() {
    return window;
}

void GameWindow::Dress(const Picture& icon) {
    SDL_SetWindowMinimumSize(window, LeastWidth, LeastHeight);
    if (icon.width == 0) return;
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(icon.rgba.data()), icon.width, icon.height,
                                           32, icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    if (surface) SDL_SetWindowIcon(window, surface);
    SDL_FreeSurface(surface);
}

bool GameWindow::Handle(const SDL_Event& event) {
    if (event.type != SDL_KEYDOWN) return false;
    const SDL_Keysym& key = event.key.keysym;
    if (key.sym != SDLK_F11 && !(key.sym == SDLK_RETURN && key.mod & KMOD_ALT)) return false;
    if (event.key.repeat) return true;
    NotePlainSize();
    SDL_SetWindowFullscreen(window, IsFull() ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    return true;
}

Vec2 GameWindow::Size() {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    return {float(std::max(width, 1)), float(std::max(height, 1))};
}

bool GameWindow::Minimised() {
    return SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
}

int GameWindow::DisplayRate() {
    SDL_DisplayMode mode;
    const bool known =
        SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window), &mode) == 0 && mode.refresh_rate > 0;
    return known ? mode.refresh_rate : 60;
}

void GameWindow::TellSafeMargin() {
    // A desktop holds back its bars, which a full screen lies over.
    if (!SDL_HasScreenKeyboardSupport()) return;
    const int display = SDL_GetWindowDisplayIndex(window);
    SDL_Rect whole, usable;
    if (SDL_GetDisplayBounds(display, &whole) != 0 || SDL_GetDisplayUsableBounds(display, &usable) != 0)
        return;
    const bool covers = Size() == Vec2{float(whole.w), float(whole.h)};
    const auto points = [&](int pixels) {
        return covers ? float(std::max(pixels, 0)) * Screen::Height / float(whole.h) : 0;
    };
    const int left = usable.x - whole.x, top = usable.y - whole.y;
    Screen::SetSafeMargin(
        {points(left), points(top), points(whole.w - usable.w - left), points(whole.h - usable.h - top)});
}

// The device shows its keyboard while a field has the focus, and its candidates for a word beside the caret.
void GameWindow::FollowTyping() {
    constexpr float keyboardShare = 0.6f;  // of a phone on its side; SDL doesn't tell
    Screen::SetKeyboardHeight(SDL_IsScreenKeyboardShown(window) ? keyboardShare * Screen::Height : 0);
    const bool typing = TextField::Typing();
    static Rect told;
    if (const Rect field = TextField::TypingPlace(); std::exchange(told, field) != field && typing) {
        const float pixels = Size().y / Screen::Height;
        SDL_Rect place{int(field.x * pixels), int((Screen::Height - field.Top()) * pixels),
                       int(field.width * pixels), int(field.height * pixels)};
        SDL_SetTextInputRect(&place);
    }
    if (typing == bool(SDL_IsTextInputActive())) return;
    if (typing)
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}
