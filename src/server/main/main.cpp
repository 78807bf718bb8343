/*
 * Runs the game server as a program of its own. It finds the content folders, lets the command
 * line override them, checks that the needed files exist, and starts the server. The main thread
 * then only waits for SIGINT or SIGTERM and stops the server in an orderly way. The exit code is 1
 * if a folder is unsuitable or the server can't start.
 */
#include <sys/stat.h>

#include <csignal>
#include <filesystem>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/program_options.h"
#include "server/game_server.h"

namespace {

constexpr std::string_view SharingHelp = R"(
To share it: let a reverse proxy on this machine speak https and pass everything on to the port. The others
start "client --server https://ADDRESS". The server believes what their games report: fights, gold and boxes,
and so whatever these bring, gems and ranks included. Share it with people whom you trust.
)";

// The options write straight into `settings` through references, so it must outlive the returned
// list. The port in the help text repeats the default that main sets, so change both together.
std::vector<ProgramOption> OptionsOf(ServerSettings& settings) {
    return {
        {"--port", "N", "listens on this port (8123)", ProgramOption::StoreNumber(settings.port)},
        {"--everywhere", "", "listens to other machines too: it neither encrypts nor checks who signs in",
         [&settings](const std::string&) { return settings.everyInterface = true; }},
        {"--content", "FOLDER", "contains the game's content",
         ProgramOption::StoreText(settings.contentFolder)},
        {"--packed", "FOLDER", "contains the packed texts and event pictures",
         ProgramOption::StoreText(settings.downloadsFolder)},
        {"--data", "FOLDER", "contains the players", ProgramOption::StoreText(settings.dataFolder)},
        {"--seed", "N", "seeds the random numbers", ProgramOption::StoreNumber(settings.seed)},
        {"--stand-ins", "", "makes up players, for rankings, duels and guilds",
         [&settings](const std::string&) { return settings.standIns = true; }},
        {"--test", "", "lets the developers' screen \"Test\" reset the guide, quests and currencies",
         [&settings](const std::string&) { return settings.testPaths = true; }},
    };
}

// Finds the content beside the build folder of the program, wherever it is started from.
void FindFolders(ServerSettings& settings) {
    // With the error code, a failed lookup gives an empty path instead of an exception. A program
    // at /game/build/bin/server leads to the build folder /game/build, the content in
    // /game/content and the packed files in /game/build/content.
    std::error_code ignored;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", ignored);
    const auto build = program.parent_path().parent_path();
    const auto content = build.parent_path() / "content";
    if (!Files::Exists(content / "tables")) return;
    settings.contentFolder = content;
    settings.downloadsFolder = build / "content";
}

}  // namespace

int main(int argc, char** argv) {
    // Other users of this machine can't read the server's files. The account names in them work as passwords.
    umask(S_IRWXG | S_IRWXO);
    // The found folders are set before the options are read, so that --content and --packed
    // replace them.
    ServerSettings settings{.port = 8123};
    FindFolders(settings);
    // A value means that the program should end now, with this value as its exit code.
    if (const auto result = ReadOptions(argc, argv, "server [options]", OptionsOf(settings), SharingHelp))
        return *result;
    // Blocks the signals before other threads start, so that only this one receives them.
    sigset_t endSignals;
    sigemptyset(&endSignals);
    sigaddset(&endSignals, SIGINT);
    sigaddset(&endSignals, SIGTERM);
    // Threads inherit the mask of the thread that starts them. A signal that arrives while the
    // server is still starting stays pending until sigwait takes it.
    pthread_sigmask(SIG_BLOCK, &endSignals, nullptr);

    if (!Files::Exists(settings.contentFolder + "/tables")) {
        Log::Error("The folder \"{}\" doesn't hold the game's content.", settings.contentFolder);
        return 1;
    }
    if (!Files::Exists(settings.downloadsFolder + "/Localization.xml")) {
        Log::Error("The folder \"{}\" doesn't hold the packed texts, without which nobody gets in.",
                   settings.downloadsFolder);
        return 1;
    }
    // A relative folder is resolved against the current one here, so the log below shows the full
    // path.
    settings.dataFolder = std::filesystem::absolute(settings.dataFolder);
    GameServer server;
    std::string error;
    const int port = server.Start(settings, error);
    // Port 0 stands for failure, and `error` then holds the reason.
    if (port == 0) {
        Log::Error("The server can't start: {}", error);
        return 1;
    }
    Log::Info("The game server keeps its players in \"{}\" and listens on port {}", settings.dataFolder,
              port);
    int signal = 0;
    // Takes the signal without its default action, which would end the process before Stop runs.
    sigwait(&endSignals, &signal);
    server.Stop();
    return 0;
}
