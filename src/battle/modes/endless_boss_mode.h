#pragma once

#include "battle/hud/step_bar.h"
#include "battle/modes/side_mode.h"
#include "data/rules/stepped_health.h"
#include "engine/base/geometry.h"

class Monster;

// A boss that can't die, against the clock: its health goes on from step to step, and the steps are the
// score. A hero that lasts until the time is up has won.
class EndlessBossMode : public SideMode {
public:
    void Begun() override;
    void ShowTime(int seconds) override { bar_.ShowTime(seconds); }
    void TimeOut() override;
    void DamageTaken(const Fighter& struck, const BigInt& damage) override;

protected:
    // `stepKey` is the key of the text "Round {0}".
    EndlessBossMode(Battle& battle, const BattleKind& kind, std::vector<BigInt> steps, const char* stepKey);

    void SummonBoss(int monster, const BigInt& defense, Vec2 place);
    Monster& Boss() const;
    virtual void ShowFigures() = 0;  // on the bar, at first and after each blow

    SteppedHealth health_;
    StepBar bar_;
};
