#pragma once

#include "battle/battle_clock.h"
#include "battle/transitions.h"
#include "engine/base/hold.h"
#include "engine/base/routine.h"
#include "engine/base/timer.h"

class Battle;

// Leads a battle from its way in over its waves to its outcome. Outside the fight the field is paused. The
// first outcome decides: what happens on the field after it changes nothing any more.
class BattleFlow : public RoutineHost {
public:
    explicit BattleFlow(Battle& battle);
    ~BattleFlow() override { StopAllRoutines(); }

    void Play(Transition way);  // in place of whatever ran
    void ShowPlan();            // the clock is full and the first wave is to come
    void Go();                  // the fight begins
    void NextWave();            // after the last one the battle is won
    void Win();
    void Lose();
    void Step(float dt);

    bool Changing() const { return phase_ == Phase::Changing; }
    bool Ready() const { return ready_; }  // for the start, which the mode may hold back
    bool Fighting() const { return phase_ == Phase::Fighting; }
    int Wave() const { return wave_; }  // from 1
    bool LastWave() const { return wave_ >= waves_; }

    BattleClock clock;

private:
    enum class Phase { Changing, Fighting, Decided };

    void Enter(Phase phase);
    void StepClocks(float dt);
    bool IsHeldBack(const Beat& beat) const;
    Routine SendNextWave();

    Battle& battle_;
    Phase phase_ = Phase::Changing;
    Hold pause_;
    Transition beats_;  // that are still to come
    float time_ = 0;    // of the transition
    bool ready_ = false;
    Timer lastBlow_;  // in which the winning blow lands, before the hero cheers
    int wave_ = 1, waves_ = 1;
    Routine nextWave_;
};
