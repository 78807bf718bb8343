#pragma once

#include <optional>
#include <string>

#include "engine/base/folder_guard.h"
#include "engine/base/program_options.h"
#include "engine/game_loop.h"
#include "server/game_server.h"

// The settings with which the program, `drive` and the tests start the game.
struct ClientOptions {
    GameSettings game;
    // Addresses such as "https://play.example.com". `server` is the game server; if it is empty, a local
    // server runs inside the client. `downloadServer` has the texts and pictures to download, and
    // `developmentServer` is for clients that are newer than the game server allows; if these are empty,
    // `server` is used.
    std::string server, downloadServer, developmentServer;
    std::string playersFolder;  // The local server's folder. If empty, it is in the data folder.
    HeadStart headStart;        // What new players of the local server begin with.
    // Contains the texts and event pictures that clients download. If empty, the game finds it itself.
    std::string downloadsFolder;
    // "start" is the title, and "game" skips it. Any other name is a scene's file in content/scenes/ or in
    // content/scenes/devtools/.
    std::string firstScene = "start";
    bool isRelease = false;  // Leaves out the test mode and the tools for developers.
};

// Returns the command line options, which write into `options`.
std::vector<ProgramOption> MakeProgramOptions(ClientOptions& options);

// Starts the whole game, with its local server if it has one, and closes it.
class GameClient {
public:
    ~GameClient() { Close(); }

    // If it returns false, `error` is a sentence for the player.
    bool Start(const ClientOptions& options, std::string& error);
    void Close();
    // Shows in a window why the game doesn't start, until the player closes it. Returns false if no window
    // can be opened.
    bool ShowStartError(const ClientOptions& options, const std::string& reason);

    GameServer& Server() { return server_; }  // The local server.
    bool StartServer(std::string& error);     // Starts it, or restarts it with the same address and data.

private:
    // Starts the local server with the game, and signs the player in if it can.
    bool StartOwnServer(const ClientOptions& options, std::string& error);

    std::optional<FolderGuard> dataFolderGuard_;
    GameServer server_;
    ServerSettings serverSettings_;
    std::string temporaryFolder_;  // Used if the game has no data folder; deleted at the end.
    bool isOpen_ = false;
};
