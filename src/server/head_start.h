#pragma once

#include <functional>
#include <string>

class MasterTables;
struct Player;

// What new players get beyond the usual, so that tests and `drive` needn't play their way there. Only the
// program that holds the server can ask for it; no request does.
struct HeadStart {
    // Everything is open, there is plenty of all that can be counted, and of each sort of things all but the
    // last one are owned, with spares. Nothing is enhanced or worn.
    bool rich = false;
    int stage = 0;  // the last one that was cleared, where the hero then fights
    int level = 0;
    std::string goods;                  // as tables write them: "Currency, FreeGems, 100; Box, 1, 5"
    std::function<void(Player&)> edit;  // anything else, last

    // Returns false if it asks for something that doesn't exist, and says what in `error`.
    bool IsSound(const MasterTables& tables, std::string& error) const;
    void GiveTo(Player& player, const MasterTables& tables) const;
};
