#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "server/head_start.h"
#include "server/server_faults.h"

struct ServerSettings {
    int port = 0;                                // 0: a free one
    bool everyInterface = false;                 // else only this machine reaches it
    std::string contentFolder = "content";       // with the master tables
    std::string packedFolder = "build/content";  // what clients download: texts, event pictures
    std::string dataFolder = "data/players";     // with the database
    uint64_t seed = 0;                           // 0: by chance
    bool standIns = false;                       // makes up players, for those who would be alone
    bool testPaths = false;  // answers "test/…" too, with which developers help themselves
    HeadStart headStart;
};

// The local game server, in threads of its own inside any process. It answers the game API below "/api/" and
// the content bucket below "/marmot-live/".
class GameServer {
public:
    GameServer();
    ~GameServer();  // stops

    int Start(const ServerSettings& settings, std::string& error);    // the port, or 0
    bool PlayersAreUnreadable() const { return playersUnreadable_; }  // that is why it didn't start
    void Stop();
    bool Running() const;

    void SetFaults(const ServerFaults& faults);
    // Shows each stored player and keeps what was changed. A client learns of it at its next start.
    void EditPlayers(const std::function<void(Player&)>& edit);
    std::string OnlyAccount();  // by which all real players sign in; empty where there are several, or none

private:
    class Front;
    std::unique_ptr<Front> front_;  // while it runs
    bool playersUnreadable_ = false;
};
