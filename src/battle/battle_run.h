#pragma once

#include <memory>
#include <utility>

#include "battle/modes/side_mode.h"

// A screen's hold on the battle that it began. When it goes, a battle that still runs is left for the stages.
//
//     Routine Arena::Fight(dPvpSpec opponent) {                 // his sets are worn by now
//         auto run = BattleManager::Begin<DuelMode>(opponent);
//         Hold intro = run->HoldStart();                        // only for a screen that has an intro
//         co_await run->Ready();                                // both stand on the field, behind it
//         co_await ShowVersus();
//         intro.Release();                                      // now the fight begins, and its clock
//         const BattleResult result = co_await run->Result();
//         if (result.Left()) co_return;                         // the player has left
//         …                                                     // tell the server, show what it has paid
//         co_await run->Dark();                                 // the lobby may open over the field
//     }                                                         // back to the stages, or to the next battle
//
// Leaving needs no code: the button and the back key ask the question of the battle's kind, and a yes ends
// the wait for the result. While the start is held back, and after the end, a HeroActor may lead the hero in
// or out.
template <class Mode>
class BattleRun {
public:
    BattleRun() = default;
    explicit BattleRun(std::shared_ptr<Mode> mode) : mode_(std::move(mode)) {}
    BattleRun(BattleRun&&) noexcept = default;
    template <class Derived>
    BattleRun(BattleRun<Derived>&& other) noexcept : mode_(std::move(other.mode_)) {}
    BattleRun& operator=(BattleRun other) noexcept {
        std::swap(mode_, other.mode_);
        return *this;
    }
    ~BattleRun() {
        if (mode_) mode_->LeaveSoon();
    }

    Mode* operator->() const { return mode_.get(); }
    Mode& operator*() const { return *mode_; }
    explicit operator bool() const { return mode_ != nullptr; }

private:
    template <class>
    friend class BattleRun;
    std::shared_ptr<Mode> mode_;
};
