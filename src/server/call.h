#pragma once

#include <string>

#include "engine/base/date_time.h"
#include "engine/base/random.h"
#include "server/player.h"
#include "server/player_cards.h"
#include "server/reply.h"

class MasterTables;
class PlayerStore;
class WordList;
struct HeadStart;
struct ServerFaults;

// One request, as its handler sees it. Handlers change `player`, other players and the database freely. If
// they answer, all changes are saved together; if they refuse, none is saved. A request with `Method::Get`
// doesn't save `player`. If a player's request with an id is repeated, it gets its first answer again and
// never reaches its handler.
struct Call {
    const MasterTables& tables;
    const ServerFaults& faults;
    const HeadStart& headStart;
    const WordList& bannedWords;
    Database& database;
    PlayerStore& players;
    PlayerCards& cards;
    Random& random;
    DateTime now;
    std::string account;  // The secret that the player signs in with. No answer contains it.
    std::string start;    // The id of the start of the game that sends the request.
    int server = 0;       // The number of the game server that the request is about; 0 for all of them.
    int pathNumber = 0;   // The number at the end of a path such as "gacha/pet/10".
    // The caller's card, as it was before the request. Empty if the route accepts callers without a player.
    PlayerCard card;
    Player* loadedPlayer = nullptr;  // Null if the route doesn't need the player's document.

    Player& player() const { return *loadedPlayer; }
    nPlayData& play() const { return loadedPlayer->play; }
};
