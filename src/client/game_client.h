#pragma once

#include <optional>
#include <string>

#include "engine/base/folder_guard.h"
#include "engine/base/program_options.h"
#include "engine/game_loop.h"
#include "server/game_server.h"

// How the game is started: by the player, by `drive` and by the tests alike.
struct ClientOptions {
    GameSettings loop;
    // Addresses such as "https://play.example.com": the game server's, that of the bucket with the texts, and
    // where clients go that are newer than the live server knows. Those left empty are the first one; without
    // any a local server runs inside the client.
    std::string server, bucket, developmentServer;
    std::string playersFolder;    // of the local server; empty: beside the save files
    HeadStart headStart;          // of its new players
    std::string packedFolder;     // with the packed texts; empty: where they usually lie
    std::string scene = "start";  // or "game", past the title, or one of content/scenes/devtools/
    bool release = false;         // as players get it: without the test mode
};

// Those that can be given when a program is started.
std::vector<ProgramOption> OptionsOf(ClientOptions& options);

// The whole game, from its settings to its first scene.
class GameClient {
public:
    ~GameClient() { Close(); }

    // A false answer comes with one clear sentence in `error`.
    bool Start(const ClientOptions& options, std::string& error);
    void Close();
    // Shows in a window why the game doesn't start, until the player has closed it. Returns false without
    // one.
    bool Explain(const ClientOptions& options, const std::string& refusal);

    GameServer& Server() { return server_; }  // the local one
    bool StartServer(std::string& error);     // again, at the same address and with what it had stored

private:
    std::optional<FolderGuard> lock_;  // of the saved game
    GameServer server_;
    ServerSettings serverSettings_;
    std::string passingFolder_;  // in place of the data folder of a game that keeps nothing
    bool open_ = false;
};
