#include "battle/battle_hud.h"

#include <algorithm>

#include "assets/sound_mgr.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/goods.h"
#include "data/store/player.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/draw/particles.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods_item.h"
#include "ui/level_up_effect.h"
#include "ui/qz_trace_target.h"
#include "ui/screen_button.h"
#include "ui/talk_box.h"
#include "ui/view_changes.h"

namespace {

constexpr const char* HudRoot = "canvasUI";
constexpr float BossSeconds = 1.6f, TalkSeconds = 2, CoverSeconds = 0.5f;
constexpr float TalkHeight = 2, LevelUpHeight = 4;  // above the hero
constexpr int TalkStands = 4;

}  // namespace

HudParts::HudParts(Object& spare) : spare_(spare), shown_(World::Root()->FindDeep(HudRoot)) {}

Object* HudParts::Find(const std::string& path) const {
    const std::vector<std::string> names = Text::Split(path, '/');
    Object* found = World::Root()->FindDeep(names.front());
    for (size_t i = 1; found && i < names.size(); ++i) {
        int place = 0;
        const bool counted =
            names[i].front() == '[' && Text::ToInt(names[i].substr(1, names[i].size() - 2), place);
        found = counted ? found->Child(place) : found->Child(names[i]);
    }
    if (found) return found;
    if (shown_) Log::Error("The battle misses {} on the screen", path);
    return spare_.AddChild(path);
}

WaveBar::WaveBar(const HudParts& parts)
    : imgBattleWave(parts.Get<Image>("WaveBar/WaveBarFill")),
      imgWaveBoss(parts.Get<Image>("WaveBar/WaveBoss")),
      goWaveBossArrow(parts.Find("WaveBar/BossArrow")) {
    Object* content = parts.Find("WaveBar/Content");
    for (int i = 0; i < content->ChildCount(); ++i)
        capsules_.push_back({HudParts::Of<Image>(content->Child(i)), content->Child(i)->Child(0)});
    pulse_ = Tween::Sequence(imgWaveBoss->object);
    pulse_.Append(Tween::Scale(imgWaveBoss->object, {1.08f, 1.08f}, 0.12f))
        .Append(Tween::Scale(imgWaveBoss->object, {1, 1}, 0.12f))
        .Wait(0.76f)
        .Loop()
        .OnRealTime()
        .Play();
}

void WaveBar::SetWaveCapsule(int waves) {
    goWaveBossArrow->SetActive(false);
    for (size_t i = 0; i < capsules_.size(); ++i) {
        capsules_[i].image->SetSprite("ui/waveOff");
        capsules_[i].arrow->SetActive(false);
        capsules_[i].image->object->SetActive(int(i) < std::max(waves - 1, 1));
    }
}

void WaveBar::Show(int wave, int waves, bool boss) {
    const float filled = Filled(wave, waves);
    imgBattleWave->amount = filled;
    imgWaveBoss->SetSprite(boss ? "ui/skullBoss" : "ui/skull");
    const auto capsule = [&](int n) -> Capsule* {
        return n >= 0 && n < int(capsules_.size()) ? &capsules_[size_t(n)] : nullptr;
    };
    if (Capsule* last = capsule(wave - 2)) last->arrow->SetActive(false);
    goWaveBossArrow->SetActive(filled >= 1);
    Capsule* now = capsule(wave - 1);
    if (!now || (filled >= 1 && waves > 1)) return;
    now->image->SetSprite("ui/waveOn");
    now->arrow->SetActive(filled < 1);
}

BattleHud::BattleHud(Object& spare)
    : waves(HudParts(spare)),
      bars(*HudParts(spare).Find("HpBars")),
      parts_(spare),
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
      canvasStageFail(parts_.Get<Canvas>("canvasStageFail")),
      confetti_(parts_.Get<Particles>("stageSuccessWindow/confetti")),
      stageSuccessGoodsItem(stageSuccessWindow->All<GoodsItem>()) {
    canvasStageFail->SetEnabled(false);
    Object* talk = parts_.Find("Txts");
    for (int i = 0; i < TalkStands; ++i)
        talkBoxStands.push_back(ScreenFile::Make("TalkBoxStand", talk)->Get<TalkBox>());
    talkBox = ScreenFile::Make("TalkBox", talk)->Get<TalkBox>();
    levelUpEffect = ScreenFile::Make("LevelUpEffect", talk)->Get<LevelUpEffect>();
    for (int i = 0; i < talk->ChildCount(); ++i) talk->Child(i)->SetActive(false);
}

void BattleHud::FollowHero(Object* hero) {
    talkBox->object->Get<QZTraceTarget>()->SetTarget(hero, TalkHeight);
    levelUpEffect->object->Get<QZTraceTarget>()->SetTarget(hero, LevelUpHeight);
}

std::string BattleHud::StageName(int stage) {
    return FormatString::StringFormat("{0:#,0}-{1}", stage / 100, stage % 100);
}

void BattleHud::ShowTitle(const std::string& title) {
    txtBattleStage->SetText(title);
}

void BattleHud::ShowTime(int seconds) {
    txtBattleTime->SetText(FormatString::TextTimeSec(seconds));
}

void BattleHud::SetRetry(bool repeats) {
    imgBattleRetry->SetSprite(repeats ? "ui/repeat" : "ui/go");
    txtRetry->SetKey(repeats ? "all_repeat" : "all_break");
    ptcInfinite->SetActive(repeats);
    ptcBreak->SetActive(!repeats);
}

void BattleHud::CoverBlack(int stage) {
    CoverFalls(stage);
    cover_.Finish();
}

void BattleHud::CoverFalls(int stage) {
    txtNextStage->SetText(StageName(stage));
    for (int i = 0; i < imgBattleCover->object->ChildCount(); ++i)
        imgBattleCover->object->Child(i)->SetActive(stage > 0);
    FadeCover(1, CoverSeconds);
}

void BattleHud::CoverLifts(float seconds) {
    FadeCover(0, seconds);
    cover_.OnDone([cover = imgBattleCover->object] { cover->SetActive(false); });
}

void BattleHud::FadeCover(float alpha, float seconds) {
    cover_.Kill();
    imgBattleCover->object->SetActive(true);
    cover_ = Tween::Fade(imgBattleCover->object, alpha, seconds).With(Ease::InOutSine);
}

void BattleHud::BossIncoming() {
    Appear(bossIncoming, 1.5f);
    announce_ = Tween::Sequence(bossIncoming);
    announce_.Wait(BossSeconds).Append(Tween::Fade(bossIncoming, 0, 0.3f)).Call([this] {
        bossIncoming->SetActive(false);
    });
    announce_.Play();
}

// Comes up with a jump, from `size` down or up to its own.
void BattleHud::Appear(Object* group, float size) {
    HudParts::Of<Group>(group)->alpha = 1;
    group->SetActive(true);
    Tween::Scale(group, {1, 1}, 0.25f).From(size).With(Ease::OutBack);
}

void BattleHud::ShowTalkBox(const std::string& text) {
    talkBox->ShowTalkBox(text, TalkSeconds);
}

void BattleHud::HideTalkBox() {
    talkBox->HideObject();
}

// Where all of them are taken, nothing is said.
void BattleHud::ShowTalkBoxStand(Vec2 at, const std::string& text) {
    const auto free = std::ranges::find_if(talkBoxStands, [](TalkBox* box) { return !box->IsOn(); });
    if (free != talkBoxStands.end()) (*free)->ShowTalkBox(at, text, TalkSeconds);
}

void BattleHud::LevelUp() {
    levelUpEffect->ShowLevelUp(TalkSeconds);
}

void BattleHud::ShowClearReward(const std::vector<nGoods>& rewards) {
    for (size_t i = 0; i < stageSuccessGoodsItem.size(); ++i) {
        GoodsItem* icon = stageSuccessGoodsItem[i];
        const bool shown = i < rewards.size() && rewards[i].propertyCount.Sign() > 0;
        icon->object->SetActive(shown);
        if (shown) icon->SetData(rewards[i]);
    }
    Appear(stageSuccessWindow, 0.6f);
    confetti_->Play();
    SoundMgr::PlaySfxUi(SoundName::GetGoods);
}

void BattleHud::SetAwakenRewardNumber(int number) {
    awakenNumber->SetText(std::to_string(number));
}

void BattleHud::AwakenSuccessWindowEnable() {
    Appear(awakenSuccessWindow, 0.6f);
}

void BattleHud::CloseSuccessWindow() {
    stageSuccessWindow->SetActive(false);
    awakenSuccessWindow->SetActive(false);
}

void BattleHud::OpenFailScroll(int order) {
    canvasStageFail->SetOrder(order);
    canvasStageFail->SetEnabled(true);
    Object* row = parts_.Find("GroupButtonFailed");
    bool leads = false;
    for (ScreenButton* shortcut : row->All<ScreenButton>()) {
        shortcut->Refresh();
        leads |= shortcut->object->ActiveSelf();
    }
    row->SetActive(leads);
    ViewChanges::Note();
}

void BattleHud::CloseFailScroll() {
    if (!FailScrollOpen()) return;
    canvasStageFail->SetEnabled(false);
    ViewChanges::Note();
}

bool BattleHud::FailScrollOpen() const {
    return canvasStageFail->Enabled();
}

void BattleHud::SetBattleUiOn(bool on) {
    parts_.Get<Canvas>("canvasUI")->SetEnabled(on);
}

void BattleHud::SetClearFailUiOn(bool on) {
    parts_.Get<Canvas>("canvasAnnounce")->SetEnabled(on);
}
