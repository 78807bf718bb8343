#include "engine/game_loop.h"

#include <SDL.h>
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <random>
#include <thread>

#include "engine/audio/audio.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "engine/base/save_store.h"
#include "engine/draw/graphics.h"
#include "engine/draw/particles.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/frame_pacer.h"
#include "engine/input/device_input.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_data.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"

namespace {

std::string contentFolder;

SDL_Window* window = nullptr;
bool paused = false;
int rate = 60;
bool askSafeMargin = true;
DeviceInput deviceInput;

void Frame(double seconds) {
    World::Step(seconds);
    Saves().Tick(seconds);
}

// Whoever leaves the game finds it as it was: time stands, the finger is gone, everything is saved.
void Pause(bool pause) {
    if (paused == pause) return;
    paused = pause;
    if (pause) {
        deviceInput.Forget();
        Input::Clear();
        Touches::ReleaseAll();
    }
    World::Pause(pause);
    if (pause) Saves().Flush();
}

Vec2 WindowSize() {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    return {static_cast<float>(std::max(width, 1)), static_cast<float>(std::max(height, 1))};
}

// The device shows its keyboard while a field has the focus, and its candidates for a word beside that field.
void FollowTyping() {
    constexpr float keyboardShare = 0.6f;  // of a phone on its side; SDL doesn't tell
    Screen::SetKeyboardHeight(SDL_IsScreenKeyboardShown(window) ? keyboardShare * Screen::Height : 0);
    const bool typing = TextField::Typing();
    static Rect told;
    if (const Rect field = TextField::TypingPlace(); std::exchange(told, field) != field && typing) {
        const float pixels = WindowSize().y / Screen::Height;
        SDL_Rect place{int(field.x * pixels), int((Screen::Height - field.Top()) * pixels),
                       int(field.width * pixels), int(field.height * pixels)};
        SDL_SetTextInputRect(&place);
    }
    if (typing == static_cast<bool>(SDL_IsTextInputActive())) return;
    if (typing)
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}

// A window that covers its display keeps clear of what the device holds back there.
void FollowSafeMargin() {
    if (!askSafeMargin) return;
    const int display = SDL_GetWindowDisplayIndex(window);
    SDL_Rect whole, usable;
    if (SDL_GetDisplayBounds(display, &whole) != 0 || SDL_GetDisplayUsableBounds(display, &usable) != 0)
        return;
    const bool covers = WindowSize() == Vec2{float(whole.w), float(whole.h)};
    const auto points = [&](int pixels) {
        return covers ? float(std::max(pixels, 0)) * Screen::Height / float(whole.h) : 0;
    };
    const int left = usable.x - whole.x, top = usable.y - whole.y;
    Screen::SetSafeMargin(
        {points(left), points(top), points(whole.w - usable.w - left), points(whole.h - usable.h - top)});
}

int DisplayRate() {
    SDL_DisplayMode mode;
    const bool known =
        SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window), &mode) == 0 && mode.refresh_rate > 0;
    return known ? mode.refresh_rate : 60;
}

void Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: World::Quit(); break;
        case SDL_DISPLAYEVENT: FollowSafeMargin(); break;
        case SDL_APP_WILLENTERBACKGROUND: Pause(true); break;
        case SDL_APP_DIDENTERFOREGROUND: Pause(false); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Pause(true);
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Pause(false);
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) FollowSafeMargin();
            if (event.window.event == SDL_WINDOWEVENT_EXPOSED && paused) {
                Graphics::DrawFrame();
                Graphics::ShowFrame();
            }
            break;
        default: deviceInput.Handle(event, WindowSize());
    }
}

bool OpenWindow(const GameSettings& settings, std::string& error) {
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    SDL_SetHint(SDL_HINT_RENDER_VSYNC, settings.window ? "1" : "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    if (!settings.window) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    bool opened = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    // Without a display SDL falls back to a picture that nobody sees.
    if (opened && settings.window && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) {
        std::string driver = SDL_GetCurrentVideoDriver();
        opened = driver != "offscreen" && driver != "dummy";
    }
    if (!opened) {
        error = "There is no display to open the game's window on.";
        return false;
    }
    SDL_DisableScreenSaver();
    Uint32 flags = settings.window ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : SDL_WINDOW_HIDDEN;
    window = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              settings.width, settings.height, flags);
    if (!window) error = fmt::format("The game's window can't be opened: {}.", SDL_GetError());
    return window != nullptr;
}

}  // namespace

const std::string& GameLoop::ContentFolder() {
    return contentFolder;
}

std::string GameLoop::FindContent() {
    char* base = SDL_GetBasePath();
    std::filesystem::path folder = base ? base : ".";
    SDL_free(base);
    for (int i = 0; i < 4; ++i, folder = folder.parent_path())
        if (std::filesystem::path content = folder / "content"; Files::Exists(content / "scenes"))
            return content.string();
    return {};
}

bool GameLoop::Open(const GameSettings& settings, std::string& error) {
    if (!Files::Exists(settings.contentFolder + "/art")) {
        error =
            settings.contentFolder.empty()
                ? "The game's folder \"content\" is missing: it belongs beside the program or above it."
                : fmt::format("The folder \"{}\" doesn't hold the game's content.", settings.contentFolder);
        return false;
    }
    if (!settings.dataFolder.empty() && !Files::MakeFolder(settings.dataFolder)) {
        error = fmt::format("The folder \"{}\" for saved games can't be made.", settings.dataFolder);
        return false;
    }
    paused = false;
    Screen::Resize(settings.width, settings.height);
    Screen::SetSafeMargin(settings.safeMargin.value_or(Screen::Margin{}));
    Screen::SetKeyboardHeight(0);
    askSafeMargin = !settings.safeMargin;
    if (settings.pictures && !OpenWindow(settings, error)) return false;
    if (!Graphics::Open(window, error)) return false;

    std::string cache = settings.cacheFolder;
    if (cache.empty() && !settings.dataFolder.empty()) cache = settings.dataFolder + "/cache";
    Pictures::Open(settings.contentFolder + "/art", cache);
    SkeletonData::Open(settings.contentFolder + "/skeletons", cache);
    ScreenFile::SetFolder(contentFolder = settings.contentFolder);
    Particles::SetFolder(settings.contentFolder + "/effects");
    Audio::Open(settings.contentFolder + "/sound", settings.sound);
    UseSaves(std::make_unique<SaveStore>(settings.dataFolder.empty() ? "" : settings.dataFolder + "/saves"));
    Dice().Seed(settings.seed != 0 ? settings.seed : std::random_device{}());
    return true;
}

void GameLoop::Close() {
    World::Reset();
    Saves().Flush();
    Audio::Close();
    Pictures::Close();
    Graphics::Close();
    if (window) SDL_DestroyWindow(window);
    window = nullptr;
    SDL_Quit();
}

void GameLoop::SetRate(int framesASecond) {
    rate = std::clamp(framesASecond, 10, 240);
}

int GameLoop::Rate() {
    return rate;
}

void GameLoop::Run() {
    auto now = [] {
        return static_cast<double>(SDL_GetPerformanceCounter()) /
               static_cast<double>(SDL_GetPerformanceFrequency());
    };
    FollowSafeMargin();
    FramePacer pacer;
    pacer.Restart(now());
    while (!World::Quitting()) {
        SDL_Event event;
        while (SDL_PollEvent(&event)) Handle(event);
        if (paused) {
            SDL_WaitEventTimeout(nullptr, 500);
            pacer.Restart(now());
            continue;
        }
        pacer.SetRates(rate, DisplayRate());
        Frame(pacer.BeginFrame(now()));
        FollowTyping();
        Graphics::DrawFrame();
        std::this_thread::sleep_for(std::chrono::duration<double>(pacer.EarliestShow() - now()));
        Graphics::ShowFrame();
        pacer.Shown(now());
    }
    Saves().Flush();
}

void GameLoop::StepVirtual(double seconds, float frame) {
    if (!Clock::IsVirtual()) Clock::UseVirtual(Clock::UtcNow(), Clock::LocalOffset());
    for (long left = std::max(1L, std::lround(seconds / frame)); left > 0 && !World::Quitting(); --left)
        Frame(frame);
}

bool GameLoop::SavePicture(const std::string& file) {
    return Graphics::Save(file);
}
