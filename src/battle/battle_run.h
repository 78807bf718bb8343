#pragma once

#include <memory>
#include <utility>

#include "battle/modes/side_mode.h"

// A screen's hold on the battle that it began. When it goes, a battle that still runs is left for the stages.
//
//     Routine DungeonRun::Play(eBattleType dungeon, int level) {
//         auto run = BattleManager::Begin<DungeonMode>(dungeon, level);
//         const BattleResult result = co_await run->Result();
//         if (!result.Won()) co_return;
//         …                                   // tell the server
//         run->ShowReward(answer->result);
//     }                                       // back to the stages, unless another battle was begun
//
// Presets are put on before Begin. A screen with an intro of its own keeps the fighters waiting by a hold on
// BattleManager::Field().combat.field.pause.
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
    explicit operator bool() const { return mode_ != nullptr; }

private:
    template <class>
    friend class BattleRun;
    std::shared_ptr<Mode> mode_;
};
