#include "battle/hud/battle_hud.h"

#include "assets/sounds.h"
#include "battle/battle_kinds.h"
#include "battle/hud/battle_switches.h"
#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "core/format_string.h"
#include "core/global.h"
#include "data/store/player.h"
#include "engine/base/save_store.h"
#include "engine/draw/camera.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/field/level_up_effect.h"
#include "ui/field/trace_target.h"
#include "ui/field/virtual_pad.h"
#include "ui/main/hud.h"

namespace {

constexpr float BannerSeconds = 1.6f, LevelUpSeconds = 1.4f;
constexpr float LevelUpHeight = 3.6f;  // above the hero

}  // namespace

BattleHud::BattleHud(Object& spare, Combat& combat)
    : parts_(spare),
      waves(parts_),
      bars(*parts_.Find("HpBars")),
      cover(parts_),
      speech(*parts_.Find("Txts"), *combat.hero.object),
      results(parts_, *combat.hero.object),
      title_(parts_.Get<Label>("stageinfo/txtStage")),
      time_(parts_.Get<Label>("stageinfo/txtTime")),
      bossBanner_(parts_.Find("bossIncoming")),
      joystick_(parts_.Find("canvasPad")),
      levelUp_(ScreenFile::Make("LevelUpEffect", parts_.Find("Txts"))->Get<LevelUpEffect>()),
      overField_(parts_.Get<Canvas>("canvasUI")),
      announcements_(parts_.Get<Canvas>("canvasAnnounce")) {
    levelUp_->object->Get<TraceTarget>()->SetTarget(combat.hero.object, LevelUpHeight);
    combat.numbers.Fill(parts_.Find("Damages"), parts_.Find("CharDamages"), parts_.Find("AddDamages"));
    combat.numbers.on = Saves().Load(Global::DamageTextKey, true);
    combat.showsSkillEffects = Saves().Load(Global::SkillEffectKey, true);
    ShowRepeat();
}

void BattleHud::ShowKind(const BattleKind& kind) {
    Hud::SetLayout(kind.hud);
    joystick_->SetActive(kind.steerable);
}

void BattleHud::ShowTitle(const std::string& title) {
    title_->SetText(title);
}

void BattleHud::ShowTime(int seconds) {
    time_->SetText(FormatString::TextSeconds(seconds));
}

void BattleHud::ShowRepeat() {
    const bool repeats = DataHandler::PlayData->stageRepeat;
    parts_.Get<Image>("stageinfo/btnRetry/icon")->SetSprite(repeats ? "ui/repeat" : "ui/go");
    parts_.Get<Label>("stageinfo/btnRetry/txt")->SetKey(repeats ? "all_repeat" : "all_break");
}

void BattleHud::AnnounceBoss(bool boss) {
    parts_.Get<Label>("bossIncoming/txt")->SetKey(boss ? "stage_boss" : "stage_elite");
    for (const char* face : {"bossIncoming/skull", "bossIncoming/skull (1)"})
        parts_.Get<Image>(face)->SetSprite(boss ? "ui/skullBoss" : "ui/skull");
    bannerFade_.Kill();
    HudParts::JumpIn(bossBanner_, 1.5f);
    bannerFade_ = Tween::Sequence(bossBanner_);
    bannerFade_.Wait(BannerSeconds)
        .Append(Tween::Fade(bossBanner_, 0, 0.3f))
        .Call([banner = bossBanner_] { banner->SetActive(false); })
        .Play();
    Sounds::PlayEffect(SoundName::SummonBoss);
}

void BattleHud::ShowLevelUp() {
    levelUp_->Play(LevelUpSeconds);
}

void BattleHud::Withdraw() {
    results.CloseDefeat();
    results.AnswerOffer(false);
    bannerFade_.Kill();
    bossBanner_->SetActive(false);
}

bool BattleHud::Steered() const {
    return VirtualPad::IsHeld();
}

void BattleHud::Step(float dt) {
    results.Step(dt);
    if (std::exchange(hidden_, BattleSwitches::Hidden()) == hidden_) return;
    overField_->SetEnabled(!hidden_);
    announcements_->SetEnabled(!hidden_);
    if (Camera* camera = Camera::Main()) camera->mask = hidden_ ? 0 : LayerMask("BG Character Effect");
}
