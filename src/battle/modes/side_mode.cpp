#include "battle/modes/side_mode.h"

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "combat/fighters/fighter.h"
#include "ui/popups/question_popup.h"

namespace {

constexpr float FadeSeconds = 0.3f;

}  // namespace

Answer<BattleResult> SideMode::Result() {
    return {Until([this] { return told_; }), {shared_from_this(), &result_}};
}

void SideMode::Leave() {
    if (onField_) battle_.BeginStage(*Kind().wayBack);
}

void SideMode::LeaveSoon() {
    if (onField_) Delay(0, [this] { Leave(); });
}

void SideMode::Begun() {
    battle_.combat.skills.LoadPreset();
}

void SideMode::DamageTaken(const Fighter& struck, const BigInt& damage) {
    if (struck.GetSide() == Side::Friendly) {
        result_.taken += damage;
        return;
    }
    result_.dealt += damage;
    if (damage > result_.bestBlow) result_.bestBlow = damage;
}

void SideMode::EnemyFell(const Fighter&) {
    ++result_.kills;
}

void SideMode::Lost() {
    battle_.hud.speech.Say(Speech::Defeat);
    Close(BattleResult::Outcome::Lost);
}

void SideMode::Close(BattleResult::Outcome outcome) {
    Close(outcome, Kind().ending.cover);
}

void SideMode::Close(BattleResult::Outcome outcome, float coverAfter) {
    result_.outcome = outcome;
    StopAllRoutines();
    closing_ = InputCover::Take();
    Withdraw();

    Delay(Kind().ending.result, [this] { told_ = true; });
    Delay(coverAfter, [this] { battle_.hud.cover.Fall(FadeSeconds); });
    Delay(coverAfter + FadeSeconds, [this] {
        battle_.combat.skills.StopAll();
        battle_.ClearEnemies();
        closing_.Release();
        Closed();
    });
}

void SideMode::Withdraw() {
    QuestionPopup::Withdraw(Kind().ending.question);
    battle_.combat.skills.DismissSummons();
}

void SideMode::Tell(BattleResult::Outcome outcome) {
    result_.outcome = outcome;
    told_ = true;
}

void SideMode::Stop() {
    BattleMode::Stop();
    onField_ = false;
    told_ = true;
    closing_.Release();
}
