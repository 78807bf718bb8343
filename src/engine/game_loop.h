#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/draw/screen.h"

// How to start the game. The programs `client` and `drive` run the same game with different settings.
struct GameSettings {
    std::string contentFolder;
    std::string dataFolder;             // If it is empty, nothing is saved.
    std::string savesFolder = "saves";  // A folder inside the data folder.
    std::string cacheFolder;  // Keeps drawn pictures for later starts. Empty: "cache" in the data folder.
    int width = 1560, height = 720;
    bool hasRequestedSize = false;  // If false, the window opens in the size that it had when it was closed.
    std::optional<Screen::Margin> safeMargin;  // Replaces the device's own margin.
    bool window = true;                        // If false, the game is drawn off screen.
    bool pictures = true;                      // If false, nothing is drawn, and loading is faster.
    bool sound = true;
    uint64_t seed = 0;  // 0: a random seed.
    std::string title;
    std::string icon;  // The window's icon, as a key of Pictures.
};

// Opens the window, graphics, sound, save store, pictures and scene files, and runs the game frame by frame.
class GameLoop {
public:
    // Returns the folder `content` beside the program or in one of the two folders above it, or an empty
    // text.
    static std::string FindContentFolder();

    // On failure it returns false and sets `error` to a sentence for the player.
    static bool Open(const GameSettings& settings, std::string& error);
    static void Close();
    static const std::string& ContentFolder();

    // Runs the game in real time until World::Quit is called.
    static void Run();
    // Sets the frame rate of Run, which is 60 by default. Run rounds it up to a rate that divides the
    // display's refresh rate, and never exceeds that.
    static void SetFrameRate(int framesPerSecond);
    static int FrameRate();
    // Runs some seconds of virtual time as fast as the machine can. Each frame first waits for the answers to
    // earlier requests.
    static void StepVirtual(double seconds, float frameSeconds = 1 / 60.f);
};
