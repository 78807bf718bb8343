/*
 * Opens the engine's parts in order, then drives the game frame by frame, in real or in virtual
 * time. Open must succeed before Run or StepVirtual is called. Run passes SDL's events to
 * HandleEvent, takes the frame's length from FramePacer, steps the world and the saves, and then
 * draws, waits and shows the picture. StepVirtual uses the same StepFrame, but without events,
 * drawing or waiting for a display. The variables at the top connect these steps: events set
 * `paused`, which suspends Run's frames, and Open decides whether the device's safe margin
 * applies.
 */
#include "engine/game_loop.h"

#include <SDL.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <random>
#include <thread>

#include "engine/art/picture.h"
#include "engine/audio/audio.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "engine/base/save_store.h"
#include "engine/draw/particles.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/frame_pacer.h"
#include "engine/game_window.h"
#include "engine/input/device_input.h"
#include "engine/mouse_cursor.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_data.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/touches.h"

namespace {

std::string contentFolder;

bool paused = false;
int frameRate = 60;
// False if the settings gave a margin, so that later window and display events don't replace it.
bool usesDeviceSafeMargin = true;
DeviceInput deviceInput;

void StepFrame(double seconds) {
    World::Step(seconds);
    Saves().Advance(seconds);
}

// Releases all keys and touches when the window loses the focus or the game is paused.
void ReleaseInput() {
    // DeviceInput and Input must forget the fingers together. If Input kept them, they would stay
    // down, because DeviceInput drops the release of a finger that it has forgotten.
    deviceInput.ForgetFingers();
    Input::Clear();
    Touches::ReleaseAll();
}

// Pauses the game while it is in the background of a phone, and saves everything.
void SetPaused(bool newPaused) {
    if (paused == newPaused) return;
    paused = newPaused;
    if (paused) ReleaseInput();
    World::SetPaused(paused);
    // A phone may end a program in the background without telling it, so the saves can't wait for
    // Close.
    if (paused) Saves().Flush();
}

void UpdateSafeMargin() {
    if (usesDeviceSafeMargin) GameWindow::UpdateSafeMargin();
}

void HandleEvent(const SDL_Event& event) {
    // Window events still reach the switch below, because GameWindow returns true only for the
    // full-screen keys.
    if (GameWindow::HandleEvent(event)) return;
    switch (event.type) {
        case SDL_QUIT: World::Quit(); break;
        case SDL_APP_WILLENTERBACKGROUND: SetPaused(true); break;
        case SDL_APP_DIDENTERFOREGROUND: SetPaused(false); break;
        case SDL_DISPLAYEVENT: UpdateSafeMargin(); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) UpdateSafeMargin();
            // The game continues without the focus, but then lets the screen saver start.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) SDL_DisableScreenSaver();
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                SDL_EnableScreenSaver();
                ReleaseInput();
            }
            break;
        default: deviceInput.HandleEvent(event, GameWindow::Size());
    }
}

}  // namespace

const std::string& GameLoop::ContentFolder() {
    return contentFolder;
}

// Four rounds search three folders: from "/games/bin/" they go to "/games/bin", which is the same
// folder, then to "/games" and "/".
std::string GameLoop::FindContentFolder() {
    char* base = SDL_GetBasePath();
    std::filesystem::path folder = base ? base : ".";
    SDL_free(base);
    // The path ends in a slash, which the first parent_path() removes.
    for (int i = 0; i < 4; ++i, folder = folder.parent_path())
        if (std::filesystem::path content = folder / "content"; Files::Exists(content / "scenes"))
            return content.string();
    return {};
}

bool GameLoop::Open(const GameSettings& settings, std::string& error) {
#ifdef __GLIBC__
    // Large blocks, such as the pages of an atlas, are returned to the system when they are freed.
    mallopt(M_MMAP_THRESHOLD, 768 << 10);
#endif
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
    usesDeviceSafeMargin = !settings.safeMargin;
    // Must come before GameWindow::Open, which reads this file. A requested size skips it, since
    // the saved size would replace the requested one.
    if (settings.window && !settings.hasRequestedSize && !settings.dataFolder.empty())
        GameWindow::SetStateFile(settings.dataFolder + "/window");
    if (settings.pictures &&
        !GameWindow::Open(settings.title, settings.width, settings.height, settings.window, error))
        return false;
    if (!Renderer::Open(GameWindow::SdlWindow(), error)) return false;

    std::string cache = settings.cacheFolder;
    if (cache.empty() && !settings.dataFolder.empty()) cache = settings.dataFolder + "/cache";
    Pictures::Open(settings.contentFolder + "/art", cache);
    if (settings.window && settings.pictures)
        GameWindow::SetIconAndMinSize(Pictures::LoadPixels(settings.icon));
    SkeletonData::Open(settings.contentFolder + "/skeletons", cache);
    // The assignment also keeps the folder for ContentFolder(), which returns an empty text until
    // Open gets this far.
    ScreenFile::SetFolder(contentFolder = settings.contentFolder);
    Particles::SetFolder(settings.contentFolder + "/effects");
    Audio::Open(settings.contentFolder + "/sound", settings.sound);
    const std::string& data = settings.dataFolder;
    UseSaves(std::make_unique<SaveStore>(data.empty() ? "" : data + '/' + settings.savesFolder));
    GameRandom().Seed(settings.seed != 0 ? settings.seed : std::random_device{}());
    return true;
}

// The order matters: the saves are flushed after World::Reset, so that changes made by it are
// still written, and SDL_Quit comes last, because GameWindow::Close still asks SDL for the
// window's size and state.
void GameLoop::Close() {
    World::Reset();
    Saves().Flush();
    Audio::Close();
    Pictures::Close();
    Renderer::Close();
    MouseCursor::Close();
    GameWindow::Close();
    SDL_Quit();
}

void GameLoop::SetFrameRate(int framesPerSecond) {
    // The lower limit also keeps 0 and negative rates away from the division in
    // FramePacer::SetRates.
    frameRate = std::clamp(framesPerSecond, 10, 240);
}

int GameLoop::FrameRate() {
    return frameRate;
}

void GameLoop::Run() {
    const auto now = [] {
        return double(SDL_GetPerformanceCounter()) / double(SDL_GetPerformanceFrequency());
    };
    UpdateSafeMargin();
    FramePacer pacer;
    pacer.Restart(now());
    while (!World::IsQuitting()) {
        SDL_Event event;
        while (SDL_PollEvent(&event)) HandleEvent(event);
        if (paused) {
            // With a null event SDL leaves what arrived in the queue, for SDL_PollEvent in the
            // next round. Waiting here keeps a paused game from using the processor.
            SDL_WaitEventTimeout(nullptr, 500);
            pacer.Restart(now());
            continue;
        }
        // Set for each frame, since the wanted rate or the window's display may have changed. If
        // 60 is wanted at 144 Hz, floor(2.4 + 0.1) = 2 refreshes per frame give 72 frames per
        // second.
        pacer.SetRates(frameRate, GameWindow::DisplayRate());
        StepFrame(pacer.BeginFrame(now()));
        Audio::ReopenLostDevice();
        GameWindow::UpdateTextInput();
        MouseCursor::Update();
        // Asked once per frame, so that DrawFrame and ShowFrame are either both called or both
        // skipped. The world goes on while the window is minimized.
        const bool visible = !GameWindow::IsMinimized();
        if (visible) Renderer::DrawFrame();
        std::this_thread::sleep_for(std::chrono::duration<double>(pacer.EarliestShowTime() - now()));
        if (visible) Renderer::ShowFrame();
        // Needed even if nothing was shown: it moves the next due time on. Otherwise the loop of a
        // minimized game would soon run without any pause.
        pacer.OnFrameShown(now());
    }
    Saves().Flush();
}

// The time is rounded to whole frames, but at least one: 0.04 seconds are 2.4 frames of 1/60 and
// run 2, while 0 seconds run 1.
void GameLoop::StepVirtual(double seconds, float frameSeconds) {
    if (!Clock::IsVirtual()) Clock::UseVirtual(Clock::UtcNow(), Clock::LocalOffset(Clock::UtcNow()));
    for (long frames = std::max(1L, std::lround(seconds / frameSeconds)); frames > 0 && !World::IsQuitting();
         --frames)
        StepFrame(frameSeconds);
}
