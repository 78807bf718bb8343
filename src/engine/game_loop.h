#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/draw/screen.h"

// Opens what the game runs on (window or none, graphics, sound, save store, pictures, scene files) and
// carries it frame by frame. `main` and `drive` differ only in what they ask for here.
struct GameSettings {
    std::string contentFolder;
    std::string dataFolder;             // empty: nothing is kept
    std::string savesFolder = "saves";  // in the data folder, for the save files
    std::string cacheFolder;            // pictures that were drawn once; empty: beside the save files
    int width = 1560, height = 720;
    bool sized = false;  // the player asks for that size; else a window opens as it was left
    std::optional<Screen::Margin> safeMargin;  // in place of what the device tells
    bool window = true;                        // else off screen
    bool pictures = true;                      // without: nothing can be drawn, loading is quicker
    bool sound = true;
    uint64_t seed = 0;  // 0: from the device
    std::string title;
    std::string icon;  // of the window, as a key of Pictures
};

class GameLoop {
public:
    // The folder `content` beside the program or in one of the folders above it; empty when there is none.
    static std::string FindContent();

    // A false answer comes with one clear sentence in `error`.
    static bool Open(const GameSettings& settings, std::string& error);
    static void Close();
    static const std::string& ContentFolder();  // of the game that is open

    static void Run();  // with a window, in real time, until the player quits
    // For Run, which shows a frame at every nth beat of the display; 60 from the start. Fewer save the
    // battery.
    static void SetRate(int framesASecond);
    static int Rate();
    static void StepVirtual(double seconds, float frame = 1 / 60.f);  // in virtual time, waiting for answers
    static bool SavePicture(const std::string& file);                 // see Graphics::Save
};
