#include <csignal>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "server/game_server.h"

namespace {

constexpr const char* Help =
    "server [--port N] [--everywhere] [--content FOLDER] [--packed FOLDER] [--data FOLDER] [--seed N]\n"
    "       [--faults FILE]   trouble to make, as JSON: see src/server/server_faults.h\n";

bool ReadOptions(int count, char** words, ServerSettings& settings, ServerFaults& faults) {
    for (int i = 1; i < count; i++) {
        const std::string_view option = words[i];
        if (option == "--everywhere") {
            settings.everyInterface = true;
            continue;
        }
        if (++i == count) return false;
        const std::string value = words[i];
        int number = 0;
        const bool isNumber = Text::ToInt(value, number) && number >= 0;
        std::string text;
        if (option == "--port" && isNumber)
            settings.port = number;
        else if (option == "--seed" && isNumber)
            settings.seed = static_cast<uint64_t>(number);
        else if (option == "--content")
            settings.contentFolder = value;
        else if (option == "--packed")
            settings.packedFolder = value;
        else if (option == "--data")
            settings.dataFolder = value;
        else if (option != "--faults" || !Files::Read(value, text) ||
                 !Json::Read(text, FieldsOf<ServerFaults>(), &faults, nullptr))
            return false;
    }
    return true;
}

}  // namespace

int main(int count, char** words) {
    ServerSettings settings{.port = 8123};
    ServerFaults faults;
    if (!ReadOptions(count, words, settings, faults)) {
        std::fputs(Help, stderr);
        return 2;
    }
    // Blocked before the threads start, so that the signal waits for this one.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    GameServer server;
    std::string error;
    const int port = server.Start(settings, error);
    if (port == 0) {
        Log::Error("The server can't start: {}", error);
        return 1;
    }
    server.SetFaults(faults);
    Log::Info("The game server listens on port {}", port);
    int signal = 0;
    sigwait(&ends, &signal);
    server.Stop();
    return 0;
}
