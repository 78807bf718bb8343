#pragma once

#include <string>

#include "engine/base/date_time.h"
#include "engine/base/random.h"
#include "server/player.h"
#include "server/reply.h"

class MasterTables;
class PlayerStore;
struct ServerFaults;

// One request, as its handler sees it. Handlers change `player` freely: it is a draft that replaces the
// stored one only when the request isn't refused.
struct Call {
    const MasterTables& tables;
    const ServerFaults& faults;
    PlayerStore& players;
    Random& dice;
    DateTime now;
    std::string account;
    int server = 0;
    int count = 0;  // behind a path that takes one
    Player* draft = nullptr;

    Player& player() const { return *draft; }
    nPlayData& play() const { return draft->play; }
};
