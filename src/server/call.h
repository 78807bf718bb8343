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

// One request, as its handler sees it. Handlers change `player`, other players and the database freely: all
// of it is kept together when it is answered (a plain GET keeps nothing), and none of it when it is refused.
// A repeated request gets the same answer as the first time and never reaches its handler.
struct Call {
    const MasterTables& tables;
    const ServerFaults& faults;
    const HeadStart& headStart;
    const WordList& bannedWords;
    Database& database;
    PlayerStore& players;
    PlayerCards& cards;
    Random& dice;
    DateTime now;
    std::string account;  // the sign-in secret: no answer and no other table names it
    std::string start;    // the name of the start of the game that sends the request (starts.h)
    int server = 0;
    int count = 0;    // the number at the end of a path that takes one
    PlayerCard card;  // the caller's, before the request
    Player* draft = nullptr;

    Player& player() const { return *draft; }
    nPlayData& play() const { return draft->play; }
};
