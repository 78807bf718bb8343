#include <SDL.h>
#include <fmt/format.h>

#include <algorithm>
#include <cstdio>

#include "client/game_client.h"
#include "engine/base/text.h"

// The game in its window.

namespace {

struct Option {
    std::string_view name, usage;
    bool (*set)(const std::string& value, ClientOptions& options);
};

bool SetText(std::string& text, const std::string& value) {
    text = value;
    return !value.empty();
}

const Option choices[] = {
    {"--server", "ADDRESS: of the game server (a local one)",
     [](const std::string& value, ClientOptions& options) { return SetText(options.server, value); }},
    {"--bucket", "ADDRESS: of the texts and pictures that are downloaded (the server's)",
     [](const std::string& value, ClientOptions& options) { return SetText(options.bucket, value); }},
    {"--development", "ADDRESS: of the server for newer clients (the server's)",
     [](const std::string& value, ClientOptions& options) {
         return SetText(options.developmentServer, value);
     }},
    {"--data", "FOLDER: saved games",
     [](const std::string& value, ClientOptions& options) {
         return SetText(options.loop.dataFolder, value);
     }},
    {"--size", "WxH: the window's (1560x720)",
     [](const std::string& value, ClientOptions& options) {
         const size_t x = value.find('x');
         return x != value.npos && Text::ToInt(value.substr(0, x), options.loop.width) &&
                Text::ToInt(value.substr(x + 1), options.loop.height) && options.loop.width > 0 &&
                options.loop.height > 0;
     }},
};

int Usage(const std::string& complaint) {
    std::string text = complaint.empty() ? "" : complaint + "\n";
    text += "client [options]\n";
    for (const Option& choice : choices) text += fmt::format("  {} {}\n", choice.name, choice.usage);
    text += "  --release : without what is there for developers\n";
    std::fputs(text.c_str(), complaint.empty() ? stdout : stderr);
    return complaint.empty() ? 0 : 2;
}

std::string SavedGames() {
    char* folder = SDL_GetPrefPath("", "herowaves");
    std::string path = folder ? folder : "data/";
    SDL_free(folder);
    path.pop_back();
    return path;
}

}  // namespace

int main(int count, char** arguments) {
    ClientOptions options;
    options.loop.contentFolder = GameLoop::FindContent();
    options.loop.dataFolder = SavedGames();
    options.loop.title = "Hero Waves";
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        if (name == "--help") return Usage({});
        if (name == "--release") {
            options.release = true;
            continue;
        }
        const Option* choice = std::ranges::find(choices, name, &Option::name);
        if (choice == std::end(choices)) return Usage(fmt::format("There is no option {}.", name));
        const std::string value = ++i < count ? arguments[i] : "";
        if (!choice->set(value, options)) return Usage(fmt::format("\"{}\" won't do for {}.", value, name));
    }

    GameClient client;
    std::string error;
    if (!client.Start(options, error)) {
        std::fprintf(stderr, "%s\n", error.c_str());
        return 1;
    }
    GameLoop::Run();
    return 0;
}
