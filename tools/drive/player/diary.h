#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/big_int.h"
#include "store/changes.h"
#include "tools/drive/player/tally.h"

// What happens to a player, by the second that he has played since it was begun.
class Diary {
public:
    // The good ones first. A sight is something that he has never seen before.
    enum class Mood { Sight, NewStage, Good, Plain, Defeat, Trouble };
    struct Entry {
        double second;
        Mood mood;
        std::string text;
    };

    Diary() { Open(); }
    Diary(const Diary&) = delete;

    // While it is open it hears of stages, levels and dungeons by itself. It is closed over a night.
    void Open();
    void Close();

    void Write(Mood mood, std::string text);
    void LookAtField();  // notes the place, its monsters, what can be trained, and what he owns
    double Now() const;
    const std::vector<Entry>& Entries() const { return entries_; }

    // The last fight that was lost on the stages, even while he looked at something else.
    struct Defeat {
        double second = -1e9;
        BigInt power;  // that he had then
    };
    const Defeat& LastDefeat() const { return defeat_; }

    struct Stretch {
        double from = 0, seconds = 0;
    };
    // Returns the longest stretch between two seconds without an entry of the moods from `first` to `last`.
    Stretch Longest(Mood first, Mood last, double from, double to) const;
    Stretch LongestWithoutGood() const { return Longest(Mood::Sight, Mood::Good, 0, Now()); }
    int Count(Mood mood, double from, double to) const;
    const Tally& GetTally() const { return tally_; }

    static int DungeonLevels();  // that are open, of all dungeons

private:
    void StageMoved(bool firstWin);
    void DungeonsMoved();
    void LookAtScores();
    void LookAtTraining();    // notes each line that has opened
    void LookAtCollection();  // notes what he owns that has a picture of its own
    void See(const std::string& what);

    double begun_ = 0, played_ = 0;
    int stage_ = 0, floor_ = 0, duels_ = 0;
    std::map<eBattleType, int> dungeonLevels_;
    Tally tally_;
    Defeat defeat_;
    std::vector<Entry> entries_;
    std::set<std::string> seen_;
    ListenerGuard stages_, levels_, dungeons_;
};

std::string StageName(int stage);  // "1-13"
