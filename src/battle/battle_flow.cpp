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

void BattleFlow::Play(Transition way) {
    Enter(Phase::Changing);
    beats_ = way;
    time_ = 0;
    ready_ = false;
}

void BattleFlow::ShowPlan() {
    const BattlePlan plan = battle_.Mode().Plan();
    clock.Start(plan.seconds);
    wave_ = 1;
    waves_ = plan.waves;
    battle_.Mode().ShowTime(plan.seconds);
    battle_.hud.ShowTitle(plan.title);
    battle_.hud.waves.Begin(plan.waves, plan.boss);
}

void BattleFlow::Go() {
    Enter(Phase::Fighting);
    battle_.Mode().SendWave();
}

void BattleFlow::NextWave() {
    if (LastWave()) return Win();
    if (!nextWave_.Running()) nextWave_ = SendNextWave();
}

// A frame later, so that the blow that ended a wave doesn't meet the next one.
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
    time_ = -LastBlowSeconds;  // the next transition, if the mode has begun one, waits as long
    battle_.hud.speech.MaybeQueueChatter();
}

void BattleFlow::Lose() {
    if (!Fighting()) return;
    Enter(Phase::Decided);
    if (!battle_.Kind().rules.duel) battle_.combat.sounds.Play(FightSound::Defeat);  // a duel is judged first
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
        const Beat beat = beats_.front();
        if (!beat.step) ready_ = true;
        if (IsHeldBack(beat)) {
            time_ = beat.at;
            return;
        }
        beats_ = beats_.subspan(1);
        if (beat.step) beat.step(battle_);
    }
}

// The cover stays until the new place is drawn, and the mode may hold back the start.
bool BattleFlow::IsHeldBack(const Beat& beat) const {
    const bool dark = Transitions::LiftsCover(beat) && !battle_.background.IsDrawn();
    return dark || (!beat.step && battle_.Mode().HeldBack());
}

void BattleFlow::StepClocks(float dt) {
    BattleMode& mode = battle_.Mode();
    if (!mode.ClocksRun(dt)) return;
    battle_.combat.PassTime(dt);
    if (!Fighting() || !clock.Pass(dt)) return;
    mode.ShowTime(clock.Left());
    if (clock.Left() <= 0) mode.TimeOut();
}
