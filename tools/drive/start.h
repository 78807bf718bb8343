#pragma once

#include <string>

class Script;

struct StartOptions {
    std::string scene;
};

// Brings the game up to where a script begins, and gives the script what only the game knows. A false answer
// comes with one clear sentence in `error`.
bool StartGame(const StartOptions& options, Script& script, std::string& error);
