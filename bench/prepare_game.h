#pragma once

#include <filesystem>

#include "client/game_client.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"

// Returns options for the whole game as players get it: quiet, in virtual time, and drawn off screen with
// `height` pixels.
inline ClientOptions PrepareGame(int height) {
    ClientOptions options;
    options.loop.contentFolder = GameLoop::FindContent();
    options.loop.cacheFolder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "cache";
    options.loop.window = options.loop.sound = false;
    options.loop.height = height;
    options.loop.width = options.loop.height * 13 / 6;
    options.loop.seed = 1;
    options.release = true;
    Log::SetLevel(LogLevel::Error);
    Clock::UseVirtual(DateTime(2025, 1, 6, 9, 0, 0));
    return options;
}
