#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/big_int.h"
#include "store/changes.h"
#include "tools/drive/player/tally.h"

// Records what happens to a virtual player, with the second of his playing time.
class Diary {
public:
    // The moods of entries, from the best to the worst. A sight is something that the player sees for the
    // first time.
    enum class Mood { Sight, NewStage, Good, Plain, Defeat, Trouble };
    struct Entry {
        double second;
        Mood mood;
        std::string text;
    };

    Diary() { Open(); }
    Diary(const Diary&) = delete;

    // An open diary records stages, levels and dungeons by itself. Close it before the game closes, and
    // open it again when the game has restarted.
    void Open();
    void Close();

    void Write(Mood mood, std::string text);
    // Must be called often. Records each background, monster, stat to train and piece of the player's
    // collection when it is first seen, and new wins in the tower and the arena.
    void RecordField();
    double Now() const;  // The seconds that the player has played.
    const std::vector<Entry>& Entries() const { return entries_; }

    // The last fight that was lost on the stages, even if an open screen hid it.
    struct Defeat {
        double second = -1e9;
        BigInt power;  // The player's battle power at that time.
    };
    const Defeat& LastDefeat() const { return defeat_; }

    struct Interval {
        double start = 0, seconds = 0;
    };
    // Returns the longest interval without an entry of the moods from `first` to `last`. Looks only at the
    // seconds between `from` and `to`.
    Interval LongestInterval(Mood first, Mood last, double from, double to) const;
    Interval LongestWithoutGood() const { return LongestInterval(Mood::Sight, Mood::Good, 0, Now()); }
    int Count(Mood mood, double from, double to) const;
    const Tally& GetTally() const { return tally_; }

    static int TotalDungeonLevels();  // The sum of the next levels of all dungeons.

private:
    void OnStageChanged(bool firstWin);
    void OnDungeonsChanged();
    void RecordScores();
    void RecordTraining();
    void RecordCollection();
    void RecordSight(const std::string& what);

    double startTime_ = 0, playedSeconds_ = 0;
    int stage_ = 0, clearedFloor_ = 0, wonDuels_ = 0;
    std::map<eBattleType, int> dungeonLevels_;
    Tally tally_;
    Defeat defeat_;
    std::vector<Entry> entries_;
    std::set<std::string> seen_;
    ListenerGuard stageListener_, levelListener_, dungeonListener_;
};

std::string StageName(int stage);  // "1-13"
