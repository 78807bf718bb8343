#pragma once

#include <memory>
#include <vector>

#include "battle/battle_mode.h"
#include "battle/modes/battle_result.h"
#include "engine/base/hold.h"
#include "ui/kit/input_cover.h"

struct nGoods;

// Lets a coroutine wait for a value of a mode, and keeps the mode alive meanwhile.
template <class Value>
struct [[nodiscard]] Awaitable {
    WaitFor wait;
    std::shared_ptr<const Value> value;

    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<Routine::promise_type> waiter) { wait.await_suspend(waiter); }
    Value await_resume() const { return *value; }
};

// A side battle: one that a screen begins, such as a duel. It counts damage and kills. After its end it
// usually waits behind the black screen until the screen that began it leaves it or begins the next one, but
// for a minute at most.
class SideMode : public BattleMode, public std::enable_shared_from_this<SideMode> {
public:
    using BattleMode::BattleMode;

    // The screen that begins the battle calls these; battle_run.h has an example. Ready and FadedOut return
    // false if another battle has begun.
    [[nodiscard]] Hold HoldStart() { return startHolds_.Acquire(); }
    Awaitable<bool> Ready();  // The field is set up, and the fight can start.
    // Every battle has a result, even if the player leaves it or another battle replaces it.
    Awaitable<BattleResult> Result();
    // Returns the result without waiting, or null if there is none yet.
    const BattleResult* ResultIfEnded() const { return hasResult_ ? &result_ : nullptr; }
    // The field is black after the end, so that a screen can open over it.
    Awaitable<bool> FadedOut();
    bool IsCurrent() const { return isCurrent_; }  // Returns true until another battle begins.
    void Leave();                                  // Returns to the stages, unless another battle has begun.
    void LeaveNextFrame();              // Leaves in the next frame, which is safe even while the scene ends.
    virtual void GiveUp() { Leave(); }  // The player has confirmed that he wants to leave.
    // Opens the window with what the player has won. It closes when the field turns black for the next
    // battle. If the stages already go on, a popup shows it instead.
    virtual void ShowReward(const std::vector<nGoods>& goods);

    bool IsStartHeld() const override { return startHolds_.IsHeld(); }
    void ConfirmLeave() override;
    void OnBegin() override;
    void OnDamageTaken(const Fighter& target, const BigInt& damage) override;
    void OnEnemyDied(const Fighter& enemy) override;
    void OnWon() override { EndBattle(BattleResult::Outcome::Won); }
    void OnLost() override;
    void Stop() override;

protected:
    // Ends the battle with the delays of BattleKind::Ending. `fadeDelay` replaces the one of the same name.
    void EndBattle(BattleResult::Outcome outcome);
    void EndBattle(BattleResult::Outcome outcome, float fadeDelay);
    // Removes summoned helpers and the question whether to leave.
    void CleanUpFight();
    // Gives the result to the screen.
    void PublishResult(BattleResult::Outcome outcome);

    BattleResult result_;

private:
    bool isCurrent_ = true;
    bool hasResult_ = false;
    bool fadedOut_ = false;
    Holds startHolds_;
    Hold inputCover_;
};
