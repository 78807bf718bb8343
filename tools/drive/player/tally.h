#pragma once

#include <string>
#include <vector>

#include "data/records/battle_type.h"

// Counts a player's won and lost fights, and compares his power with what the game suggests for them.
class Tally {
public:
    Tally();

    void AddStage(double second, int stage, bool won, bool isNew);  // New: it had never been won before.
    void AddDungeonLevel(double second, eBattleType dungeon, int level);
    // Is called all the time, and notices by itself when a duel begins or ends.
    void ObserveDuel(double second);

    // Each returns one line about what happened between two seconds.
    std::string DescribeStages(double from, double to) const;
    std::string DescribeDungeons(double from, double to) const;
    std::string DescribeRivals(double from, double to) const;  // Duels and the arcade.

private:
    // The suggested power is a multiple of the player's own.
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
