#pragma once

#include <string>

class GameClient;
class Script;
struct ClientOptions;

struct StartOptions {
    bool enter = false;  // goes the whole way into the game scene by itself
};

// Brings the game up to where a script begins, and gives the script what only the game knows. A false answer
// comes with one clear sentence in `error`.
bool StartGame(GameClient& client, ClientOptions options, const StartOptions& start, Script& script,
               std::string& error);
