/*
 * Fills and animates the widgets that lie over the field. The constructor finds them by path
 * through parts_, makes the speech boxes and the level-up effect, and hides these until they are
 * needed. FollowHero then ties talkBox and levelUpEffect to the hero. The cover has one fade at a
 * time, kept in cover_, while the boss banner and the success windows come up through Appear.
 */
#include "battle/battle_hud.h"

#include <algorithm>

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/goods.h"
#include "data/store/player.h"
#include "engine/draw/particles.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/field/level_up_effect.h"
#include "ui/field/talk_box.h"
#include "ui/field/trace_target.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/view_changes.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/screens.h"

namespace {

constexpr float BossSeconds = 1.6f, TalkSeconds = 2, CoverSeconds = 0.5f;
constexpr float TalkHeight = 2, LevelUpHeight = 4;  // above the hero
constexpr int TalkStands = 4;

}  // namespace

// Members are initialized in the order of their declaration, so stageSuccessWindow must stay
// declared before stageSuccessGoodsItem, which is searched for in it.
BattleHud::BattleHud(Object& spare)
    : parts_(spare),
      waves(parts_),
      bars(*parts_.Find("HpBars")),
      imgBattleCover(parts_.Get<Group>("canvasUI/cover")),
      txtNextStage(parts_.Get<Label>("canvasUI/cover/txtNext")),
      txtBattleStage(parts_.Get<Label>("stageinfo/txtStage")),
      txtBattleTime(parts_.Get<Label>("stageinfo/txtTime")),
      txtRetry(parts_.Get<Label>("stageinfo/btnRetry/txt")),
      imgBattleRetry(parts_.Get<Image>("stageinfo/btnRetry/icon")),
      ptcBreak(parts_.Find("stageinfo/btnRetry/ptc_break")),
      ptcInfinite(parts_.Find("stageinfo/btnRetry/ptc_infinite")),
      stageSuccessWindow(parts_.Find("stageSuccessWindow")),
      awakenSuccessWindow(parts_.Find("awakenSuccessWindow")),
      bossIncoming(parts_.Find("bossIncoming")),
      awakenNumber(parts_.Get<Label>("awakenSuccessWindow/awakenNumber")),
      canvasUI(parts_.Get<Canvas>("canvasUI")),
      canvasAnnounce(parts_.Get<Canvas>("canvasAnnounce")),
      shortcuts_(parts_.Find("GroupButtonFailed")),
      confetti_(parts_.Get<Particles>("stageSuccessWindow/confetti")),
      stageSuccessGoodsItem(stageSuccessWindow->All<GoodsItem>()) {
    Object* talk = parts_.Find("Txts");
    for (int i = 0; i < TalkStands; ++i)
        talkBoxStands.push_back(ScreenFile::Make("TalkBoxStand", talk)->Get<TalkBox>());
    talkBox = ScreenFile::Make("TalkBox", talk)->Get<TalkBox>();
    levelUpEffect = ScreenFile::Make("LevelUpEffect", talk)->Get<LevelUpEffect>();
    // Comes last, so that it also hides the boxes and the effect made above.
    for (int i = 0; i < talk->ChildCount(); ++i) talk->Child(i)->SetActive(false);
}

// Nothing else in this class sets these targets, so call it before Say or LevelUp, and again when
// the hero's object is another one.
void BattleHud::FollowHero(Object* hero) {
    talkBox->object->Get<TraceTarget>()->SetTarget(hero, TalkHeight);
    levelUpEffect->object->Get<TraceTarget>()->SetTarget(hero, LevelUpHeight);
}

std::string BattleHud::StageName(int stage) {
    // Stage 1203 becomes 12-3, and 123456 becomes 1,234-56.
    return FormatString::StringFormat("{0:#,0}-{1}", stage / 100, stage % 100);
}

void BattleHud::ShowTitle(const std::string& title) {
    txtBattleStage->SetText(title);
}

void BattleHud::ShowTime(int seconds) {
    txtBattleTime->SetText(FormatString::TextSeconds(seconds));
}

void BattleHud::SetRetry(bool repeats) {
    imgBattleRetry->SetSprite(repeats ? "ui/repeat" : "ui/go");
    txtRetry->SetKey(repeats ? "all_repeat" : "all_break");
    ptcInfinite->SetActive(repeats);
    ptcBreak->SetActive(!repeats);
}

void BattleHud::CoverBlack(int stage) {
    // Starts the usual fall and jumps to its end, so that the text and the children are set in the
    // same way.
    CoverFalls(stage);
    cover_.Finish();
}

void BattleHud::CoverFalls(int stage) {
    // Stage 0 gives 0-0, which isn't seen, because the loop below hides the label with the other
    // children.
    txtNextStage->SetText(StageName(stage));
    for (int i = 0; i < imgBattleCover->object->ChildCount(); ++i)
        imgBattleCover->object->Child(i)->SetActive(stage > 0);
    FadeCover(1, CoverSeconds);
}

void BattleHud::CoverLifts(float seconds) {
    FadeCover(0, seconds);
    // Must follow FadeCover, which has just replaced the tween, so that the callback belongs to
    // this fade.
    cover_.OnDone([cover = imgBattleCover->object] { cover->SetActive(false); });
}

void BattleHud::FadeCover(float alpha, float seconds) {
    // The old fade goes first, or two tweens would change the same alpha.
    cover_.Kill();
    imgBattleCover->object->SetActive(true);
    cover_ = Tween::Fade(imgBattleCover->object, alpha, seconds).With(Ease::InOutSine);
}

void BattleHud::BossIncoming() {
    Appear(bossIncoming, 1.5f);
    announce_ = Tween::Sequence(bossIncoming);
    // The jump of Appear takes 0.25 seconds and runs within the wait, so the banner is gone after
    // 1.6 + 0.3 = 1.9 seconds.
    announce_.Wait(BossSeconds).Append(Tween::Fade(bossIncoming, 0, 0.3f)).Call([this] {
        bossIncoming->SetActive(false);
    });
    announce_.Play();
}

// Comes up with a jump, from `size` down or up to its own.
void BattleHud::Appear(Object* group, float size) {
    // BossIncoming fades its group to 0, so without this the next banner would stay invisible.
    HudParts::Of<Group>(group)->alpha = 1;
    group->SetActive(true);
    Tween::Scale(group, {1, 1}, 0.25f).From(size).With(Ease::OutBack);
}

void BattleHud::Say(const std::string& text) {
    talkBox->Say(text, TalkSeconds);
}

void BattleHud::HideTalkBox() {
    talkBox->Hide();
}

// Where all of them are taken, nothing is said.
void BattleHud::ShowTalkBoxStand(Vec2 at, const std::string& text) {
    const auto free = std::ranges::find_if(talkBoxStands, [](TalkBox* box) { return !box->IsOn(); });
    if (free != talkBoxStands.end()) (*free)->Say(at, text, TalkSeconds);
}

void BattleHud::LevelUp() {
    levelUpEffect->Play(TalkSeconds);
}

void BattleHud::ShowClearReward(const std::vector<nGoods>& rewards) {
    for (size_t i = 0; i < stageSuccessGoodsItem.size(); ++i) {
        GoodsItem* icon = stageSuccessGoodsItem[i];
        // Icon i stands for reward i, and a count of 0 leaves it hidden: the counts 5, 0 and 2
        // show icons 0 and 2. Rewards beyond the last icon aren't shown.
        const bool shown = i < rewards.size() && rewards[i].propertyCount.Sign() > 0;
        icon->object->SetActive(shown);
        if (shown) icon->SetData(rewards[i]);
    }
    Appear(stageSuccessWindow, 0.6f);
    confetti_->Play();
    Sounds::PlayInterface(SoundName::GetGoods);
}

void BattleHud::SetAwakenRewardNumber(int number) {
    awakenNumber->SetText(std::to_string(number));
}

// Call SetAwakenRewardNumber first, because the window shows whatever the label holds.
void BattleHud::AwakenSuccessWindowEnable() {
    Appear(awakenSuccessWindow, 0.6f);
}

void BattleHud::CloseSuccessWindow() {
    stageSuccessWindow->SetActive(false);
    awakenSuccessWindow->SetActive(false);
}

void BattleHud::OpenFailScroll() {
    Screens::Open("Defeat");
    bool leads = false;
    for (ScreenButton* shortcut : shortcuts_->All<ScreenButton>()) {
        // Refreshed before ActiveSelf is read, so that the group follows the present state of its
        // buttons: it is shown when at least one of them is on.
        shortcut->Refresh();
        leads |= shortcut->object->ActiveSelf();
    }
    shortcuts_->SetActive(leads);
    ViewChanges::Note();
}

void BattleHud::CloseFailScroll() {
    Screens::Shut("Defeat");
}

void BattleHud::SetBattleUiOn(bool on) {
    // The black cover is a child of this canvas, so it disappears along with the rest.
    canvasUI->SetEnabled(on);
}

void BattleHud::SetClearFailUiOn(bool on) {
    canvasAnnounce->SetEnabled(on);
}
