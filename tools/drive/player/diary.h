#pragma once

#include <string>
#include <vector>

#include "data/store/changes.h"

// What happens to a player, by the second since it was begun.
class Diary {
public:
    enum class Mood { Good, Plain, Trouble };
    struct Entry {
        double second;
        Mood mood;
        std::string text;
    };

    Diary();  // hears of stages, levels and dungeons by itself
    Diary(const Diary&) = delete;

    void Write(Mood mood, std::string text);
    double Now() const;
    const std::vector<Entry>& Entries() const { return entries_; }

    struct Stretch {
        double from = 0, seconds = 0;
    };
    Stretch LongestWithoutGood() const;

private:
    void StageMoved(bool firstWin);
    void BattleChanged();

    double begun_;
    int stage_, dungeonLevels_, floor_, duels_;
    std::vector<Entry> entries_;
    Listening stages_, levels_, dungeons_, battles_;
};

std::string StageName(int stage);  // "1-13"
