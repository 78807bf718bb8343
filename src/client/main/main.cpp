#include <SDL.h>
#include <pthread.h>
#include <sys/prctl.h>
#include <sys/stat.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>

#include "client/game_client.h"
#include "engine/base/log.h"

// Runs the game in its window.

namespace {

std::string DefaultDataFolder() {
    if (char* folder = SDL_GetPrefPath("", "herowaves")) {
        std::string path = folder;
        SDL_free(folder);
        path.pop_back();
        return path;
    }
    // SDL found no folder that can be written. The game reports that when it starts.
    const char* home = std::getenv("HOME");
    return std::string(home ? home : "") + "/.local/share/herowaves";
}

// Shows an error in a window of the desktop. This window lacks the letters of some languages.
void ShowError(const std::string& title, const std::string& error) {
    // Lets these signals close the message.
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, SIG_DFL);
    // SDL shows the message in a process of its own. Without this, it would stay open after the game has
    // ended.
    pthread_atfork(nullptr, nullptr, [] { prctl(PR_SET_PDEATHSIG, SIGTERM); });
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_WARNING, title.c_str(), error.c_str(), nullptr);
}

}  // namespace

int main(int argc, char** argv) {
    umask(S_IRWXG | S_IRWXO);  // Other users mustn't read saved games, which contain the key to the account.
    ClientOptions options;
    options.game.contentFolder = GameLoop::FindContentFolder();
    options.game.dataFolder = DefaultDataFolder();
    options.game.title = "Hero Waves";
    options.game.icon = "icon";
    if (const auto result = ReadOptions(argc, argv, "client [options]", MakeProgramOptions(options)))
        return *result;

    if (options.isRelease) Log::SetMinLevel(LogLevel::Warning);  // Lower levels are for developers.

    GameClient client;
    std::string error;
    if (!client.Start(options, error)) {
        std::fprintf(stderr, "%s\n", error.c_str());
        // Players who start the game by its icon see no terminal.
        if (!client.ShowStartError(options, error)) ShowError(options.game.title, error);
        return 1;
    }
    GameLoop::Run();
    return 0;
}
