#pragma once

#include <memory>
#include <utility>

#include "battle/modes/side_mode.h"

// Owns a battle that a screen has begun. When this object is destroyed, the stages go on, unless another
// battle has begun.
//
//     Routine Arena::Fight(dPvpSpec opponent) {                 // the player's loadout is equipped
//         auto run = BattleManager::Begin<DuelMode>(opponent);
//         Hold startHold = run->HoldStart();                    // only for a screen that has an intro
//         co_await run->Ready();                                // both fighters are on the field
//         co_await ShowVersus();
//         startHold.Release();                                  // the fight and its clock start
//         const BattleResult result = co_await run->Result();
//         if (result.IsAbandoned()) co_return;                  // the player has left
//         …                                                     // tell the server and show the reward
//         co_await run->FadedOut();                             // the lobby can open over the field
//     }                                                         // back to the stages, or to the next battle
//
// Leaving needs no code: the button and the back key ask whether to leave, and a yes ends the wait for
// the result. Before the start and after the end, a HeroActor can move the hero.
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
        if (mode_) mode_->LeaveNextFrame();
    }

    Mode* operator->() const { return mode_.get(); }
    Mode& operator*() const { return *mode_; }
    explicit operator bool() const { return mode_ != nullptr; }

private:
    template <class>
    friend class BattleRun;
    std::shared_ptr<Mode> mode_;
};
