/*
 * Runs a side battle from its first frame until the screen behind it moves on. The awaitables poll
 * flags: the fight's callbacks fill result_, PublishResult sets hasResult_, and the last step of
 * EndBattle sets fadedOut_. Stop clears isCurrent_ and sets hasResult_, so no coroutine keeps
 * waiting for a battle that another one has replaced.
 */
#include "battle/modes/side_mode.h"

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "combat/fighters/fighter.h"
#include "core/localization_text.h"
#include "store/families/preset_session.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/question_popup.h"

namespace {

constexpr float FadeSeconds = 0.3f;
// After this time the stages go on behind the screen of an ended battle. The server may not answer, or the
// player may have fallen asleep.
constexpr double MaxStandstillSeconds = 60;
constexpr float LateRewardSeconds = 5;  // How long the popup stays open if nobody taps it.

}  // namespace

// The pointer refers to isCurrent_ but shares ownership of the whole mode. The flag is read only
// on resuming, so a mode that was stopped meanwhile yields false.
Awaitable<bool> SideMode::Ready() {
    return {Until([this] { return battle_.flow.IsReady() || !isCurrent_; }),
            {shared_from_this(), &isCurrent_}};
}

// Needs no check of isCurrent_, because Stop sets hasResult_ too. The result then holds the counts
// up to that moment.
Awaitable<BattleResult> SideMode::Result() {
    return {Until([this] { return hasResult_; }), {shared_from_this(), &result_}};
}

Awaitable<bool> SideMode::FadedOut() {
    return {Until([this] { return fadedOut_ || !isCurrent_; }), {shared_from_this(), &isCurrent_}};
}

void SideMode::ConfirmLeave() {
    if (!battle_.flow.IsFighting()) return;
    ButtonSound::Play();
    // Holds the mode weakly, so that an open question doesn't keep a finished battle alive. A late
    // "yes" then does nothing.
    const auto leave = [mode = weak_from_this()] {
        if (const auto self = mode.lock()) self->GiveUp();
    };
    const BattleKind::LeaveQuestion& question = Kind().leaveQuestion;
    QuestionPopup::Open({.message = LocalizationText::GetText(question.textKey),
                         .yes = leave,
                         .isDestructive = question.isDestructive},
                        question.PopupGroup, question.stopsTime);
}

void SideMode::Leave() {
    // Without this check, a screen that leaves late would end the battle that has replaced this
    // one.
    if (isCurrent_) battle_.BeginStage(*Kind().exitTransition);
}

void SideMode::LeaveNextFrame() {
    if (isCurrent_) Delay(0, [this] { Leave(); });
}

void SideMode::ShowReward(const std::vector<nGoods>& goods) {
    if (isCurrent_) return battle_.hud.results.ShowReward(goods);
    battle_.hud.results.Close();
    if (!goods.empty()) GoodsPopup::Open(goods, {}, {.closeAfterSeconds = LateRewardSeconds});
}

void SideMode::OnBegin() {
    battle_.combat.skills.LoadPreset();
}

void SideMode::OnDamageTaken(const Fighter& target, const BigInt& damage) {
    if (target.GetSide() == Side::Friendly) {
        result_.damageTaken += damage;
        return;
    }
    result_.damageDealt += damage;
    if (damage > result_.highestHit) result_.highestHit = damage;
}

void SideMode::OnEnemyDied(const Fighter&) {
    ++result_.kills;
}

void SideMode::OnLost() {
    battle_.hud.speech.Say(Speech::Defeat);
    EndBattle(BattleResult::Outcome::Lost);
}

void SideMode::EndBattle(BattleResult::Outcome outcome) {
    EndBattle(outcome, Kind().ending.fadeDelay);
}

void SideMode::EndBattle(BattleResult::Outcome outcome, float fadeDelay) {
    result_.outcome = outcome;
    // Comes before the Delay calls below, so that it can only end what the fight has left running.
    StopAllRoutines();
    // Covers the wait and the fade: a fadeDelay of 2 gives 2.3 seconds.
    inputCover_ = InputCover::ShowForPause(fadeDelay + FadeSeconds);
    CleanUpFight();

    Delay(Kind().ending.resultDelay, [this, outcome] { PublishResult(outcome); });
    Delay(fadeDelay, [this] { battle_.hud.blackScreen.Show(FadeSeconds); });
    // Clears the field only once it is black, so that nobody sees the enemies vanish. fadedOut_
    // comes last, because a screen may open as soon as it is set.
    Delay(fadeDelay + FadeSeconds, [this] {
        battle_.combat.skills.StopAll();
        battle_.ClearEnemies();
        inputCover_.Release();
        fadedOut_ = true;
    });
}

void SideMode::CleanUpFight() {
    QuestionPopup::DeclineGroup(BattleKind::LeaveQuestion::PopupGroup);
    battle_.combat.skills.DismissSummons();
}

// May run twice for one battle, as when a mode publishes its victory early and calls EndBattle
// later. hasResult_ then simply stays true.
void SideMode::PublishResult(BattleResult::Outcome outcome) {
    result_.outcome = outcome;
    hasResult_ = true;
    Delay(MaxStandstillSeconds, [this] {
        PresetSession::Interrupt();
        Leave();
    });
}

void SideMode::Stop() {
    BattleMode::Stop();
    isCurrent_ = false;
    hasResult_ = true;
    inputCover_.Release();
}
