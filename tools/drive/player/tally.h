#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/records/battle_type.h"
#include "engine/base/big_int.h"
#include "store/changes.h"

class Diary;

// Counts what a player wins and loses, and holds his strength against what the game suggests.
class Tally {
public:
    explicit Tally(const Diary& diary) : diary_(diary) { Open(); }

    void Open();   // listens by itself from then on
    void Close();  // over a night
    void Look();   // at a duel that may run

    // One line each, of what happened from one second to another.
    std::string TellFront(double from, double to) const;
    std::string TellDungeons(double from, double to) const;
    std::string TellRivals(double from, double to) const;  // duels, and who is next to him in the arcade

private:
    // A fight on a stage, with the suggested power as a share of his own.
    struct Attempt {
        double second;
        bool won;
        bool isNew;  // he had never won there
        double suggested;
    };
    struct Level {
        double second;
        int dungeon, level;
        double suggested;
    };
    struct Duel {
        double second, seconds;
        bool won;
    };
    // The least and the most of something.
    struct Range {
        double least = 0, most = 0;
        void Add(double value);
        std::string Tell() const;
    };

    void StageMoved(bool firstWin);
    void DungeonsMoved();
    // Returns the seconds between the first and the last of the most defeats in a row.
    double LosingStreak(double from, double to) const;

    const Diary& diary_;
    int stage_ = 0;
    std::map<int, int> levels_;  // of the dungeons, by battle type
    std::vector<Attempt> stages_;
    std::vector<Level> dungeons_;
    std::vector<Duel> duels_;
    double duelBegan_ = -1;
    int duelsWon_ = 0, duelsFought_ = 0;
    Listening moves_, dungeonMoves_;
};
