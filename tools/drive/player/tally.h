#pragma once

#include <string>
#include <vector>

#include "data/records/battle_type.h"

// Counts a player's won and lost fights, and compares his power with what the game suggests for them. Times
// are in seconds of playing time.
class Tally {
public:
    Tally();

    void AddStage(double time, int stage, bool won, bool isNew);  // New: it had never been won before.
    // Adds a level that the player has won. Lost ones aren't counted.
    void AddDungeonLevel(double time, eBattleType dungeon, int level);
    // Must be called often. Adds each duel as soon as the server has counted it.
    void ObserveDuel(double time);

    // Each returns one line about what happened between two times.
    std::string DescribeStages(double from, double to) const;
    std::string DescribeDungeons(double from, double to) const;
    std::string DescribeRivals(double from, double to) const;  // Duels, and the present rank in the arcade.

private:
    // `suggested` is the suggested power divided by the player's own.
    struct StageFight {
        double time;
        bool won, isNew;
        double suggested;
    };
    struct DungeonLevel {
        double time;
        eBattleType dungeon;
        int level;
        double suggested;
    };
    struct Duel {
        double time, seconds;  // When it was counted, and how long it took.
        bool won;
    };

    // Returns the longest time from the first to the last of several defeats in a row, in seconds.
    double LosingStreak(double from, double to) const;

    std::vector<StageFight> stages_;
    std::vector<DungeonLevel> dungeons_;
    std::vector<Duel> duels_;
    double duelBegan_ = -1, duelSeconds_ = 0;
    int duelsFought_, duelsWon_;
};
