#include "battle/battle_flow.h"

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/battle_mode.h"
#include "battle/field/battle_camera.h"
#include "combat/fighters/hero.h"
#include "main_layer/hud.h"

BattleFlow::BattleFlow(Battle& battle) : battle_(battle), fieldPause_(battle.combat.field.pause.Acquire()) {}

void BattleFlow::EnterPhase(Phase phase) {
    phase_ = phase;
    nextWave_.Stop();
    fieldPause_ = IsFighting() ? Hold() : battle_.combat.field.pause.Acquire();
    BattleCamera::Follow(IsFighting() && battle_.Kind().cameraFollowsHero ? battle_.hero.object : nullptr);
    Hud::AllowLeaving(IsFighting());
}

void BattleFlow::Play(Transition transition) {
    EnterPhase(Phase::Transition);
    remainingSteps_ = transition;
    canBeInterrupted_ = transition.data() == Transitions::FirstStage.data();
    elapsed_ = 0;
    ready_ = false;
}

void BattleFlow::PrepareFirstWave() {
    const BattleSetup setup = battle_.Mode().Setup();
    clock.Start(setup.seconds);
    waveNumber_ = 1;
    waveCount_ = setup.waves;
    battle_.Mode().ShowTime(setup.seconds);
    battle_.hud.ShowTitle(setup.title);
    battle_.hud.waves.Begin(setup.waves, setup.endsWithBoss);
}

void BattleFlow::StartFight() {
    EnterPhase(Phase::Fighting);
    battle_.hud.speech.SayQueued();
    battle_.Mode().SendWave();
}

void BattleFlow::FinishWave() {
    if (IsLastWave()) return Win();
    if (!nextWave_.IsRunning()) nextWave_ = SendNextWave();
}

// Waits for the next frame, so that the hit that ended a wave doesn't strike the next one.
Routine BattleFlow::SendNextWave() {
    co_await NextFrame();
    battle_.hud.waves.Show(++waveNumber_);
    battle_.Mode().SendWave();
}

void BattleFlow::Win() {
    if (!IsFighting()) return;
    EnterPhase(Phase::Decided);
    battle_.hero.Cheer();
    battle_.Mode().OnWon();
    battle_.hud.speech.MaybeQueueChatter();
}

void BattleFlow::Lose() {
    if (!IsFighting()) return;
    EnterPhase(Phase::Decided);
    // The mode of a duel decides who has won, and plays the sound for it.
    if (!battle_.Kind().rules.duel) battle_.combat.sounds.Play(FightSound::Defeat);
    battle_.Mode().OnLost();
    battle_.hud.speech.MaybeQueueChatter();
}

void BattleFlow::Step(float dt) {
    if (!battle_.combat.field.IsPaused()) AdvanceClocks(dt);
    elapsed_ += dt;
    while (!remainingSteps_.empty() && remainingSteps_.front().time <= elapsed_) {
        const TransitionStep step = remainingSteps_.front();
        if (!step.action) ready_ = true;
        if (IsHeldBack(step)) {
            elapsed_ = step.time;
            return;
        }
        remainingSteps_ = remainingSteps_.subspan(1);
        if (step.action) step.action(battle_);
    }
}

// Returns whether a step must wait although its time has come: the black screen stays until the new
// background is drawn, and at a step without an action the mode can hold back the start.
bool BattleFlow::IsHeldBack(const TransitionStep& step) const {
    const bool awaitsBackground = Transitions::HidesBlackScreen(step) && !battle_.background.IsDrawn();
    return awaitsBackground || (!step.action && battle_.Mode().IsStartHeld());
}

void BattleFlow::AdvanceClocks(float dt) {
    BattleMode& mode = battle_.Mode();
    if (!mode.AdvanceTime(dt)) return;
    battle_.combat.AdvanceClocks(dt);
    if (!IsFighting() || !clock.Advance(dt)) return;
    mode.ShowTime(clock.RemainingSeconds());
    if (clock.RemainingSeconds() <= 0) mode.OnTimeOut();
}
