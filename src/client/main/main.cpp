#include <SDL.h>
#include <pthread.h>
#include <sys/prctl.h>
#include <sys/stat.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>

#include "client/game_client.h"
#include "engine/base/log.h"

// The game in its window.

namespace {

std::string SavedGames() {
    if (char* folder = SDL_GetPrefPath("", "herowaves")) {
        std::string path = folder;
        SDL_free(folder);
        path.pop_back();
        return path;
    }
    const char* home = std::getenv("HOME");  // can't be written, as the game then tells
    return std::string(home ? home : "") + "/.local/share/herowaves";
}

// Shows an error as the desktop does, which has no letters for some languages.
void ShowError(const std::string& title, const std::string& error) {
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, SIG_DFL);  // they end the message, too
    // SDL shows it from a process of its own, which would outlive a game that is ended.
    pthread_atfork(nullptr, nullptr, [] { prctl(PR_SET_PDEATHSIG, SIGTERM); });
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_WARNING, title.c_str(), error.c_str(), nullptr);
}

}  // namespace

int main(int count, char** words) {
    umask(S_IRWXG | S_IRWXO);  // a saved game holds the only key to its account
    ClientOptions options;
    options.loop.contentFolder = GameLoop::FindContent();
    options.loop.dataFolder = SavedGames();
    options.loop.title = "Hero Waves";
    options.loop.icon = "icon";
    if (const auto result = ReadOptions(count, words, "client [options]", OptionsOf(options))) return *result;

    if (options.release) Log::SetLevel(LogLevel::Warning);  // the rest is for developers

    GameClient client;
    std::string error;
    if (!client.Start(options, error)) {
        std::fprintf(stderr, "%s\n", error.c_str());
        // A player who tapped on the game's icon sees no terminal.
        if (!client.Explain(options, error)) ShowError(options.loop.title, error);
        return 1;
    }
    GameLoop::Run();
    return 0;
}
