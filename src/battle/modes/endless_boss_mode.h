#pragma once

#include "battle/hud/step_bar.h"
#include "battle/modes/side_mode.h"
#include "data/rules/stepped_health.h"
#include "engine/base/geometry.h"

class Monster;

// A battle against the clock with a boss that can't die. Its health consists of steps, which the hero breaks
// one after the other. A hero who survives until the time is up has won.
class EndlessBossMode : public SideMode {
public:
    void OnBegin() override;
    void ShowTime(int seconds) override { bar_.ShowTime(seconds); }
    void OnTimeOut() override;
    void OnDamageTaken(const Fighter& target, const BigInt& damage) override;

protected:
    // `stepKey` is the key of the text "Round {0}".
    EndlessBossMode(Battle& battle, const BattleKind& kind, std::vector<BigInt> steps, const char* stepKey);

    void SummonBoss(int monsterId, const BigInt& defense, Vec2 position);
    Monster& Boss() const;
    // Shows numbers on the bar, such as the damage so far. Called at the start and after each hit.
    virtual void ShowNumbers() = 0;

    SteppedHealth health_;
    StepBar bar_;
};
