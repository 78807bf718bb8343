#pragma once

#include "battle/battle_clock.h"
#include "battle/transitions.h"
#include "engine/base/hold.h"
#include "engine/base/routine.h"

class Battle;

// Runs a battle: the transition into it, its waves, and its end. Outside the fight the field is paused. Only
// the first call of Win or Lose counts.
class BattleFlow : public RoutineHost {
public:
    explicit BattleFlow(Battle& battle);
    ~BattleFlow() override { StopAllRoutines(); }

    // Replaces the running transition.
    void Play(Transition transition);
    // Sets the clock to the battle's time, and shows the title and the wave bar.
    void PrepareFirstWave();
    void StartFight();
    // Begins the next wave. After the last one the battle is won.
    void FinishWave();
    void Win();
    void Lose();
    void Step(float dt);

    // True during a transition that the player can't interrupt. He can interrupt Transitions::FirstStage.
    bool IsChanging() const { return phase_ == Phase::Transition && !canBeInterrupted_; }
    // The field is set up, but the mode may still hold back the start.
    bool IsReady() const { return ready_; }
    bool IsFighting() const { return phase_ == Phase::Fighting; }
    int WaveNumber() const { return waveNumber_; }
    bool IsLastWave() const { return waveNumber_ >= waveCount_; }

    BattleClock clock;

private:
    enum class Phase { Transition, Fighting, Decided };

    void EnterPhase(Phase phase);
    void AdvanceClocks(float dt);
    bool IsHeldBack(const TransitionStep& step) const;
    Routine SendNextWave();

    Battle& battle_;
    Phase phase_ = Phase::Transition;
    Hold fieldPause_;
    Transition remainingSteps_;
    bool canBeInterrupted_ = false;
    float elapsed_ = 0;  // Seconds since the transition began.
    bool ready_ = false;
    int waveNumber_ = 1, waveCount_ = 1;
    Routine nextWave_;
};
