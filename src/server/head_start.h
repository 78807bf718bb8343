#pragma once

#include <functional>
#include <string>

class MasterTables;
struct Player;

// What new players get in addition, so that tests and `drive` needn't play for it. Only the program that runs
// the server can set it, never a request.
struct HeadStart {
    // Unlocks all screens, sets the level to 100, and grants plenty of all goods that are counted. Weapons,
    // pets, skills and so on are owned, with spare copies if there are such; only the last one of each table
    // isn't owned. Nothing is enhanced or equipped.
    bool rich = false;
    int stage = 0;      // The highest cleared stage, in which the hero also fights. 0 changes neither.
    int level = 0;      // The hero's level. 0 doesn't change it.
    std::string goods;  // For example "Currency, FreeGems, 100; Box, 1, 5".
    std::function<void(Player&)> edit;  // Called last.

    // Returns false if something in it doesn't exist, and names that in `error`.
    bool IsValid(const MasterTables& tables, std::string& error) const;
    void ApplyTo(Player& player, const MasterTables& tables) const;
};
