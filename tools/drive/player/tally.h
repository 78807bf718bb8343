#pragma once

#include <string>
#include <vector>

#include "data/records/battle_type.h"

// Counts what a player wins and loses, and holds his strength against what the game suggests. His diary tells
// it of each fight.
class Tally {
public:
    Tally();

    void AddStage(double second, int stage, bool won, bool isNew);  // new: he had never won there
    void AddDungeonLevel(double second, eBattleType dungeon, int level);
    void LookAtDuel(double second);  // that may run

    // One line each, of what happened from one second to another.
    std::string TellFront(double from, double to) const;
    std::string TellDungeons(double from, double to) const;
    std::string TellRivals(double from, double to) const;  // duels, and who is next to him in the arcade

private:
    // The suggested power is told as a share of his own.
    struct StageFight {
        double second;
        bool won, isNew;
        double suggested;
    };
    struct DungeonLevel {
        double second;
        eBattleType dungeon;
        int level;
        double suggested;
    };
    struct Duel {
        double second, seconds;
        bool won;
    };

    // Returns the seconds between the first and the last of the most defeats in a row.
    double LosingStreak(double from, double to) const;

    std::vector<StageFight> stages_;
    std::vector<DungeonLevel> dungeons_;
    std::vector<Duel> duels_;
    double duelBegan_ = -1, duelSeconds_ = 0;
    int duelsFought_, duelsWon_;
};
