#pragma once

#include <memory>

#include "battle/battle_mode.h"
#include "battle/modes/battle_result.h"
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

    // For the screen. Every battle has a result, also one that is left or that another one replaces.
    Answer<BattleResult> Result();
    const BattleResult* Ended() const { return told_ ? &result_ : nullptr; }  // the same without waiting
    bool OnField() const { return onField_; }  // no other battle has begun since
    void Leave();                              // back to the stages; nothing when it is off the field already
    void LeaveSoon();                          // in the next frame: safe also while the scene goes

    void Begun() override;
    void DamageTaken(const Fighter& struck, const BigInt& damage) override;
    void EnemyFell(const Fighter& fallen) override;
    void Won() override { Close(BattleResult::Outcome::Won); }
    void Lost() override;
    void Stop() override;

protected:
    void Close(BattleResult::Outcome outcome);  // as the kind's ending says
    void Close(BattleResult::Outcome outcome, float coverAfter);
    virtual void Closed() {}                   // the field is dark and empty
    void Withdraw();                           // summons, and the question whether to leave
    void Tell(BattleResult::Outcome outcome);  // the screen hears the result now

    BattleResult result_;

private:
    bool onField_ = true;
    bool told_ = false;
    InputCover::Held closing_;
};
