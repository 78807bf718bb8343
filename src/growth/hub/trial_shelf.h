#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "data/records/battle_type.h"

class Binder;
class LevelRow;
class Shelf;

// The levels of a trial, each of which is won once: those behind the player, the next with its button, and
// those still locked.
class TrialShelf {
public:
    struct Levels {
        int before = 0;  // levels of the trial that lie before the first one shown
        int count = 0;
        int next = 1;       // counted over the whole trial
        bool ready = true;  // the next one can be entered

        bool operator==(const Levels&) const = default;
    };

    std::function<std::string(int level)> lockedNote;  // what opens a level, counted as it is shown
    std::function<bool()> mayEnter;

    explicit TrialShelf(eBattleType trial) : trial_(trial) {}

    void Bind(Binder& bind, std::string_view path);
    void Show(Levels levels);      // at the next level
    void Draw(Levels levels);      // where it stands
    bool Invites(int next) const;  // whether the hero may well win that level

private:
    void DrawRow(LevelRow& row, int level) const;
    void Enter() const;

    const eBattleType trial_;
    Shelf* shelf_ = nullptr;
    Levels levels_;
};
