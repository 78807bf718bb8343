#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "data/records/battle_type.h"

class Binder;
class LevelRow;
class SelectableList;

// Lists the levels of a trial: those that the player has won, the next one with a button to enter it, and the
// locked ones. Each level can be won once.
class TrialList {
public:
    struct Levels {
        int levelsBefore = 0;  // The number of levels before the first one that is shown.
        int count = 0;         // The number of levels that are shown.
        int nextLevel = 1;     // Counts from the first level of the trial, shown or not.
        bool nextUnlocked = true;

        bool operator==(const Levels&) const = default;
    };

    // Returns what unlocks a level. The first one that is shown is level 1.
    std::function<std::string(int level)> lockReason;
    std::function<bool()> canEnter;  // Returns false while the screen is busy.

    explicit TrialList(eBattleType trial) : trial_(trial) {}

    void Bind(Binder& bind, std::string_view path);
    void Show(Levels levels);  // Scrolls to the next level.
    void Draw(Levels levels);  // Scrolls only if the levels are others than before.

private:
    void DrawRow(LevelRow& row, int level) const;
    void EnterTrial() const;

    const eBattleType trial_;
    SelectableList* list_ = nullptr;
    Levels levels_;
};
