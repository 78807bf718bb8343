#pragma once

#include <memory>

#include "battle/battle_mode.h"
#include "battle/modes/battle_result.h"
#include "engine/base/hold.h"
#include "ui/kit/input_cover.h"

// A wait that answers a value. It keeps the mode that it asks alive.
template <class Value>
struct [[nodiscard]] Answer {
    WaitFor wait;
    std::shared_ptr<const Value> value;

    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<Routine::promise_type> waiter) { wait.await_suspend(waiter); }
    Value await_resume() const { return *value; }
};

// A battle that a screen begins and judges. It counts what is dealt, ends once, and then waits behind its
// cover until the screen leaves it or begins the next one.
class SideMode : public BattleMode, public std::enable_shared_from_this<SideMode> {
public:
    using BattleMode::BattleMode;

    // For the screen; battle_run.h shows how they are used. Ready and Dark answer whether this battle still
    // has the field.
    [[nodiscard]] Hold HoldStart() { return start_.Take(); }
    Answer<bool> Ready();  // the field is set up, and the fight would start now
    // Every battle has a result, also one that is left or that another one replaces.
    Answer<BattleResult> Result();
    const BattleResult* Ended() const { return told_ ? &result_ : nullptr; }  // the same without waiting
    Answer<bool> Dark();  // the field is covered after the end: a screen may open over it
    bool OnField() const { return onField_; }  // no other battle has begun since
    void Leave();                              // back to the stages; nothing when it is off the field already
    void LeaveSoon();                          // in the next frame: safe also while the scene goes
    virtual void GiveUp() { Leave(); }         // the player has confirmed that he wants to leave

    bool HeldBack() const override { return start_.Any(); }
    void AskToLeave() override;
    void Begun() override;
    void DamageTaken(const Fighter& struck, const BigInt& damage) override;
    void EnemyFell(const Fighter& fallen) override;
    void Won() override { Close(BattleResult::Outcome::Won); }
    void Lost() override;
    void Stop() override;

protected:
    void Close(BattleResult::Outcome outcome);  // as the kind's ending says
    void Close(BattleResult::Outcome outcome, float coverAfter);
    void Withdraw();                           // summons, and the question whether to leave
    void Tell(BattleResult::Outcome outcome);  // the screen hears the result now

    BattleResult result_;

private:
    bool onField_ = true;
    bool told_ = false;
    bool dark_ = false;
    Holds start_;
    Hold closing_;
};
