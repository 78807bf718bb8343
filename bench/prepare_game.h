#pragma once

#include <filesystem>

#include "client/game_client.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"

// Switches to virtual time and logs only errors. Returns options for the game as players get it, but without
// sound, and drawn off screen, `height` pixels high.
inline ClientOptions PrepareGame(int height) {
    ClientOptions options;
    options.game.contentFolder = GameLoop::FindContentFolder();
    options.game.cacheFolder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "cache";
    options.game.window = options.game.sound = false;
    options.game.height = height;
    options.game.width = options.game.height * 13 / 6;
    options.game.seed = 1;
    options.isRelease = true;
    Log::SetMinLevel(LogLevel::Error);
    Clock::UseVirtual(DateTime(2025, 1, 6, 9, 0, 0));
    return options;
}
