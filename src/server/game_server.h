#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "server/head_start.h"
#include "server/server_faults.h"

struct ServerSettings {
    int port = 0;                 // 0 picks a free one.
    bool everyInterface = false;  // Otherwise only this machine can connect.
    // The paths begin with these. A server for one player hides them behind words that nobody can guess,
    // because other users of his machine and web pages find its port.
    std::string apiRoot = "/api/", downloadsRoot = "/marmot-live/";
    std::string contentFolder = "content";  // Contains the master tables, banned words and web pages.
    std::string downloadsFolder =
        "build/content";  // Contains the texts, banned words and event pictures that clients download.
    std::string dataFolder = "data/players";  // Contains the database.
    uint64_t seed = 0;                        // 0 picks a random one.
    bool standIns = false;                    // Adds made-up players, so that nobody is alone.
    bool testPaths = false;                   // Also answers the paths "test/…" of the developers' tools.
    HeadStart headStart;
};

// The game server, in threads of its own inside any process. It answers the game API, and sends the files of
// the content bucket, which clients download.
class GameServer {
public:
    GameServer();
    ~GameServer();

    // Returns the port, or 0 and the reason in `error`.
    int Start(const ServerSettings& settings, std::string& error);
    // Returns whether the last start failed because the players can't be read.
    bool HasUnreadablePlayers() const { return hasUnreadablePlayers_; }
    void Stop();

    void SetFaults(const ServerFaults& faults);
    // Calls `edit` for each player who isn't a stand-in, and saves the changes. At their next start,
    // clients get the changed values that the server owns.
    void EditPlayers(const std::function<void(Player&)>& edit);
    // Returns the account that all real players belong to, or an empty text if there are several accounts or
    // none.
    std::string FindOnlyAccount();

private:
    class Gateway;
    std::unique_ptr<Gateway> gateway_;  // Null while the server is stopped.
    bool hasUnreadablePlayers_ = false;
};
