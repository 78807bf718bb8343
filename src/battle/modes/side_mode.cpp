#include "battle/modes/side_mode.h"

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "combat/fighters/fighter.h"
#include "core/localization_text.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/question_popup.h"

namespace {

constexpr float FadeSeconds = 0.3f;

}  // namespace

Answer<bool> SideMode::Ready() {
    return {Until([this] { return battle_.flow.Ready() || !onField_; }), {shared_from_this(), &onField_}};
}

Answer<BattleResult> SideMode::Result() {
    return {Until([this] { return told_; }), {shared_from_this(), &result_}};
}

Answer<bool> SideMode::Dark() {
    return {Until([this] { return dark_ || !onField_; }), {shared_from_this(), &onField_}};
}

void SideMode::AskToLeave() {
    if (!battle_.flow.Fighting()) return;
    ButtonSound::Play();
    const auto leave = [mode = weak_from_this()] {
        if (const auto self = mode.lock()) self->GiveUp();
    };
    const BattleKind::Question& question = Kind().leaving;
    QuestionPopup::Open(
        {.message = LocalizationText::GetText(question.text), .yes = leave, .destroys = question.destroys},
        question.Group, question.stopsTime);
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

void SideMode::DamageTaken(const Fighter& target, const BigInt& damage) {
    if (target.GetSide() == Side::Friendly) {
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
    result_.timeUp = battle_.flow.clock.Left() <= 0;
    Close(BattleResult::Outcome::Lost);
}

void SideMode::Close(BattleResult::Outcome outcome) {
    Close(outcome, Kind().ending.cover);
}

void SideMode::Close(BattleResult::Outcome outcome, float coverDelay) {
    result_.outcome = outcome;
    StopAllRoutines();
    closing_ = InputCover::Pause(coverDelay + FadeSeconds);
    Withdraw();

    Delay(Kind().ending.result, [this] { told_ = true; });
    Delay(coverDelay, [this] { battle_.hud.cover.Fall(FadeSeconds); });
    Delay(coverDelay + FadeSeconds, [this] {
        battle_.combat.skills.StopAll();
        battle_.ClearEnemies();
        closing_.Release();
        dark_ = true;
    });
}

void SideMode::Withdraw() {
    QuestionPopup::Withdraw(BattleKind::Question::Group);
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
