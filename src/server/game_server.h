#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "server/server_faults.h"

struct ServerSettings {
    int port = 0;                                // 0: a free one
    bool everyInterface = false;                 // else only this machine reaches it
    std::string contentFolder = "content";       // with the master tables
    std::string packedFolder = "build/content";  // what clients download: texts, event pictures
    std::string dataFolder = "data/players";     // one file a player
    uint64_t seed = 0;                           // 0: by chance
};

// The local game server, in threads of its own inside any process. It answers the game API below "/api/", the
// content bucket below "/marmot-live/", and "/faults", where this machine alone sets ServerFaults.
class GameServer {
public:
    GameServer();
    ~GameServer();  // stops

    int Start(const ServerSettings& settings, std::string& error);  // the port, or 0
    void Stop();  // what players did is on the disk afterwards
    bool Running() const;

    void SetFaults(const ServerFaults& faults);

private:
    class Front;
    std::unique_ptr<Front> front_;  // while it runs
};
