#pragma once

#include "battle/battle_clock.h"
#include "battle/transitions.h"
#include "engine/base/hold.h"
#include "engine/base/routine.h"
#include "engine/base/timer.h"

class Battle;

// Runs a battle: the transition into it, its waves, and its end. Outside the fight the field is paused. Only
// the first call of Win or Lose counts.
class BattleFlow : public RoutineHost {
public:
    explicit BattleFlow(Battle& battle);
    ~BattleFlow() override { StopAllRoutines(); }

    // Replaces the running transition.
    void Play(Transition transition);
    // Fills the clock and shows the title and the first wave.
    void ShowPlan();
    void Go();
    // Begins the next wave. After the last one the battle is won.
    void NextWave();
    void Win();
    void Lose();
    void Step(float dt);

    bool Changing() const { return phase_ == Phase::Changing; }
    // The field is set up, but the mode may still hold back the start.
    bool Ready() const { return ready_; }
    bool Fighting() const { return phase_ == Phase::Fighting; }
    int Wave() const { return wave_; }
    bool LastWave() const { return wave_ >= waves_; }

    BattleClock clock;

private:
    enum class Phase { Changing, Fighting, Decided };

    void Enter(Phase phase);
    void StepClocks(float dt);
    bool IsHeldBack(const Beat& step) const;
    Routine SendNextWave();

    Battle& battle_;
    Phase phase_ = Phase::Changing;
    Hold pause_;
    Transition beats_;
    // Seconds since the transition began; negative while it is delayed.
    float time_ = 0;
    bool ready_ = false;
    // Lets the player see the last hit before the hero cheers.
    Timer lastBlow_;
    int wave_ = 1, waves_ = 1;
    Routine nextWave_;
};
