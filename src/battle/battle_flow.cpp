#include "battle/battle_flow.h"

#include <algorithm>

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/battle_mode.h"
#include "battle/field/battle_camera.h"
#include "combat/fighters/hero.h"
#include "main_layer/hud.h"

namespace {

constexpr float LastBlowSeconds = 0.35f;

}  // namespace

BattleFlow::BattleFlow(Battle& battle) : battle_(battle), pause_(battle.combat.field.pause.Take()) {}

void BattleFlow::Enter(Phase phase) {
    phase_ = phase;
    nextWave_.Stop();
    pause_ = Fighting() ? Hold() : battle_.combat.field.pause.Take();
    BattleCamera::Follow(Fighting() && battle_.Kind().cameraFollows ? battle_.hero.object : nullptr);
    Hud::AllowLeaving(Fighting());
}

void BattleFlow::Play(Transition transition) {
    Enter(Phase::Changing);
    beats_ = transition;
    time_ = 0;
    ready_ = false;
}

void BattleFlow::ShowPlan() {
    const BattlePlan setup = battle_.Mode().Plan();
    clock.Start(setup.seconds);
    wave_ = 1;
    waves_ = setup.waves;
    battle_.Mode().ShowTime(setup.seconds);
    battle_.hud.ShowTitle(setup.title);
    battle_.hud.waves.Begin(setup.waves, setup.boss);
}

void BattleFlow::Go() {
    Enter(Phase::Fighting);
    battle_.Mode().SendWave();
}

void BattleFlow::NextWave() {
    if (LastWave()) return Win();
    if (!nextWave_.Running()) nextWave_ = SendNextWave();
}

// Waits for the next frame, so that the hit that ended a wave doesn't strike the next one.
Routine BattleFlow::SendNextWave() {
    co_await NextFrame();
    battle_.hud.waves.Show(++wave_);
    battle_.Mode().SendWave();
}

void BattleFlow::Win() {
    if (!Fighting()) return;
    Enter(Phase::Decided);
    if (battle_.hero.CanFight() && battle_.hero.Doing() != Activity::Attack) battle_.hero.Rest();
    lastBlow_.Start(LastBlowSeconds);
    battle_.hud.results.HoldBack(LastBlowSeconds);
    battle_.hud.FadeBanner();
    battle_.hud.speech.Hide();
    battle_.Mode().Won();
    time_ = -LastBlowSeconds;  // Delays the next transition, if the mode has begun one.
    battle_.hud.speech.MaybeQueueChatter();
}

void BattleFlow::Lose() {
    if (!Fighting()) return;
    Enter(Phase::Decided);
    // The mode decides who has won a duel.
    if (!battle_.Kind().rules.duel) battle_.combat.sounds.Play(FightSound::Defeat);
    battle_.Mode().Lost();
    battle_.hud.speech.MaybeQueueChatter();
}

void BattleFlow::Step(float dt) {
    if (!battle_.combat.field.Paused()) StepClocks(dt);
    if (lastBlow_.Step(dt)) {
        battle_.hero.Cure();
        battle_.hero.Cheer();
    }
    time_ += dt;
    const bool dismissed = battle_.hud.results.TakeDismissal();
    if (dismissed && !beats_.empty()) time_ = std::max(time_, beats_.front().at);
    while (!beats_.empty() && beats_.front().at <= time_) {
        const Beat step = beats_.front();
        if (!step.step) ready_ = true;
        if (IsHeldBack(step)) {
            time_ = step.at;
            return;
        }
        beats_ = beats_.subspan(1);
        if (step.step) step.step(battle_);
    }
}

// Returns whether a step isn't due yet: the cover stays until the new background is drawn, and the mode can
// hold back the start.
bool BattleFlow::IsHeldBack(const Beat& step) const {
    const bool dark = Transitions::LiftsCover(step) && !battle_.background.IsDrawn();
    return dark || (!step.step && battle_.Mode().HeldBack());
}

void BattleFlow::StepClocks(float dt) {
    BattleMode& mode = battle_.Mode();
    if (!mode.ClocksRun(dt)) return;
    battle_.combat.PassTime(dt);
    if (!Fighting() || !clock.Pass(dt)) return;
    mode.ShowTime(clock.Left());
    if (clock.Left() <= 0) mode.TimeOut();
}
