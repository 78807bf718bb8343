#include <SDL.h>
#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <iostream>

#include "client/game_client.h"
#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/game_loop.h"
#include "tools/drive/script.h"
#include "tools/drive/start.h"

// The client without a window: reads commands from standard input, plays them in virtual time, and ends with
// an error that names the line when something doesn't hold.

namespace {

struct Option {
    std::string_view name, usage;
    bool (*set)(const std::string& value, ClientOptions& options, StartOptions& start);
};

const Option choices[] = {
    {"--seed", "N: the dice's seed; the same one plays the same game (1)",
     [](const std::string& value, ClientOptions& options, StartOptions&) {
         int seed = 0;
         bool number = Text::ToInt(value, seed) && seed > 0;
         options.loop.seed = static_cast<uint64_t>(seed);
         return number;
     }},
    {"--data", "FOLDER: save files; without it nothing is kept",
     [](const std::string& value, ClientOptions& options, StartOptions&) {
         options.loop.dataFolder = value;
         return !value.empty();
     }},
    {"--server", "ADDRESS: of the game server; without it a local one starts",
     [](const std::string& value, ClientOptions& options, StartOptions&) {
         options.server = value;
         return !value.empty();
     }},
    {"--size", "WxH: the screen's pixels (1560x720)",
     [](const std::string& value, ClientOptions& options, StartOptions&) {
         size_t x = value.find('x');
         GameSettings& settings = options.loop;
         return x != value.npos && Text::ToInt(value.substr(0, x), settings.width) &&
                Text::ToInt(value.substr(x + 1), settings.height) && settings.width > 0 &&
                settings.height > 0;
     }},
    {"--scene", "NAME: the scene to begin with (start)",
     [](const std::string& value, ClientOptions&, StartOptions& start) {
         start.scene = value;
         return !value.empty();
     }},
};

int Usage(const std::string& complaint) {
    std::string text = complaint.empty() ? "" : complaint + "\n";
    text += "drive [options] <script\n";
    for (const Option& option : choices) text += fmt::format("  {} {}\n", option.name, option.usage);
    text += "  --enter : goes into the game by itself, as a new player or one of an earlier start\n";
    text += "Commands:\n" + Script::Help();
    std::fputs(text.c_str(), complaint.empty() ? stdout : stderr);
    return complaint.empty() ? 0 : 2;
}

int Fail(const std::string& error) {
    std::cout.flush();
    std::fprintf(stderr, "%s\n", error.c_str());
    return 1;
}

}  // namespace

int main(int count, char** arguments) {
    ClientOptions options;
    GameSettings& settings = options.loop;
    settings.contentFolder = GameLoop::FindContent();
    settings.window = settings.sound = false;
    settings.seed = 1;
    if (char* folder = SDL_GetBasePath()) {
        settings.cacheFolder = std::string(folder) + "cache";
        SDL_free(folder);
    }
    StartOptions start;
    for (int i = 1; i < count; ++i) {
        std::string name = arguments[i];
        if (name == "--help") return Usage({});
        if (name == "--enter") {
            start.enter = true;
            continue;
        }
        const Option* option = std::ranges::find(choices, name, &Option::name);
        if (option == std::end(choices)) return Usage(fmt::format("There is no option {}.", name));
        std::string value = ++i < count ? arguments[i] : "";
        if (!option->set(value, options, start))
            return Usage(fmt::format("\"{}\" won't do for {}.", value, name));
    }

    // A Monday morning: the same script finds the same day.
    Clock::UseVirtual(DateTime(2025, 1, 6, 9, 0, 0));
    GameClient client;
    Script script(std::cout);
    std::string error;
    if (!StartGame(client, options, start, script, error)) return Fail(error);
    if (!script.Run(std::cin)) return Fail(script.Error());
    return 0;
}
