#pragma once

#include <string>

class GameClient;
class Script;
struct ClientOptions;

struct StartOptions {
    bool enter = false;  // Whether to go on through the title into the game scene.
};

// Starts the game for a script, and gives the script the commands `language` and `skill`. Returns false with
// the reason in `error` if the game doesn't start.
bool StartGame(GameClient& client, ClientOptions options, const StartOptions& start, Script& script,
               std::string& error);
