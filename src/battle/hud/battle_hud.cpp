/*
 * Drives the interface over the field: it writes titles, time and banners into the parts found by
 * the constructor, and Step decides what is drawn. The constructor also gives the combat its
 * number texts and the player's display settings. ApplyKind prepares the layout for a kind of
 * battle, and Reset clears what the last battle left open. Step looks at the open screens and
 * passes one of four choices to SetDrawnLayers, which changes the overlay canvas and the camera's
 * mask.
 */
#include "battle/hud/battle_hud.h"

#include "assets/sounds.h"
#include "battle/battle_kinds.h"
#include "battle/field/battle_camera.h"
#include "battle/hud/battle_switches.h"
#include "battle/hud/level_up_effect.h"
#include "battle/hud/trace_target.h"
#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/preferences.h"
#include "engine/draw/camera.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "main_layer/hud.h"
#include "store/families/player.h"
#include "ui/kit/text_colors.h"
#include "ui/popups/question_popup.h"
#include "ui/screens/screens.h"

namespace {

constexpr float BannerSeconds = 1.6f, LevelUpSeconds = 2;
constexpr int WarningSeconds = 10;     // The clock is red in the last seconds.
constexpr float LevelUpHeight = 3.6f;  // Units above the hero's feet.

}  // namespace

BattleHud::BattleHud(Object& standInParent, Combat& combat)
    : parts_(standInParent),
      waves(parts_),
      bars(*parts_.Find("healthBars"), *parts_.Find("heroHealth")),
      blackScreen(parts_),
      speech(*parts_.Find("speechBubbles"), combat.hero, combat.sounds),
      results(parts_),
      skills(parts_, combat),
      title_(parts_.Get<Label>("battleProgress/battleTitle")),
      time_(parts_.Get<Label>("battleProgress/time")),
      bossBanner_(parts_.Find("bossBanner")),
      joystick_(parts_.Find("joystick")),
      levelUp_(
          ScreenFile::MakeFromTemplate("LevelUpEffect", parts_.Find("speechBubbles"))->Get<LevelUpEffect>()),
      fieldOverlay_(parts_.Get<Canvas>("overField")),
      bannerCanvases_{parts_.Get<Canvas>("announcements"), parts_.Get<Canvas>("unlockSheet")} {
    // The effect follows the hero from now on, so ShowLevelUp only has to play it.
    levelUp_->object->Get<TraceTarget>()->SetTarget(combat.hero.object, LevelUpHeight);
    combat.numbers.CreateTexts(parts_.Find("monsterNumbers"), parts_.Find("heroNumbers"),
                               parts_.Find("extraNumbers"));
    // The saved settings are read once here. Later, BattleSwitches sets the same two flags.
    combat.numbers.enabled = Preferences::IsOn(Switch::DamageNumbers);
    combat.showsSkillEffects = Preferences::IsOn(Switch::SkillEffects);
    ShowRepeat();
}

void BattleHud::ApplyKind(const BattleKind& kind) {
    Hud::SetLayout(kind.hudLayout);
    // This is only remembered here. Step shows or hides the joystick, because the defeat window
    // matters too.
    hasJoystick_ = kind.steerable;
}

void BattleHud::ShowTitle(const std::string& title) {
    title_->SetText(title);
}

void BattleHud::ShowTime(int seconds) {
    time_->SetText(FormatString::TextSeconds(seconds));
    // The limit itself counts: at 10 seconds the clock turns red, at 11 it is still plain. In the
    // red range each call also makes the text shrink from 1.7 times its size, as a pulse.
    const bool ends = seconds <= WarningSeconds;
    time_->color = ends ? TextColors::Worse : TextColors::Plain;
    if (ends) Tween::Scale(time_->object, {1, 1}, 0.6f).StartFrom(1.7f);
}

void BattleHud::ShowRepeat() {
    const bool repeats = DataHandler::PlayData->stageRepeat;
    parts_.Get<Image>("battleProgress/repeatStage/icon")->SetSprite(repeats ? "ui/repeat" : "ui/go");
    parts_.Get<Label>("battleProgress/repeatStage/label")->SetKey(repeats ? "all_repeat" : "all_break");
    parts_.Find("battleProgress/repeatStage/glow")->SetActive(repeats);
    // The setting also decides about a part of the defeat window, so this method has to run again
    // whenever stageRepeat changes.
    parts_.Find("Defeat/window/bg/next")->SetActive(repeats);
}

void BattleHud::AnnounceBoss() {
    ShowBanner("stage_boss", true);
}

void BattleHud::AnnounceMonster(int monster, bool boss) {
    const std::string nameKey = "book" + std::to_string(monster);
    // A key without a text comes back unchanged, which is how a missing name is noticed. Monster
    // 12 has the key "book12"; without a text for it the banner says "stage_boss" for a boss and
    // "stage_elite" otherwise.
    const bool hasName = LocalizationText::GetText(nameKey) != nameKey;
    ShowBanner(hasName ? nameKey : boss ? "stage_boss" : "stage_elite", boss);
}

void BattleHud::ShowBanner(const std::string& key, bool boss) {
    parts_.Get<Label>("bossBanner/label")->SetKey(key);
    for (const char* skull : {"bossBanner/skull", "bossBanner/skull (1)"})
        parts_.Get<Image>(skull)->SetSprite(boss ? "ui/skullBoss" : "ui/skull");
    // This also sets the alpha back to 1, which the fade of the last banner has taken to 0.
    HudParts::PopIn(bossBanner_);
    Sounds::PlayEffect(SoundName::SummonBoss);
    // The fade of an earlier banner may still be waiting and would hide this one too soon.
    bannerFade_.Kill();
    // The banner stands for 1.6 seconds, fades for 0.3 and is switched off after about 1.9 in all.
    bannerFade_ = Tween::Fade(bossBanner_, 0, 0.3f).SetDelay(BannerSeconds).OnDone([banner = bossBanner_] {
        banner->SetActive(false);
    });
}

void BattleHud::ShowLevelUp() {
    levelUp_->Play(LevelUpSeconds);
}

void BattleHud::Reset() {
    QuestionPopup::DeclineGroup(BattleKind::LeaveQuestion::PopupGroup);
    Screens::ForceClose("Defeat");
    // The banner is switched off right here, so its waiting fade has nothing left to do.
    bannerFade_.Kill();
    bossBanner_->SetActive(false);
}

void BattleHud::Step() {
    skills.Draw();
    const bool screenOpen = Screens::IsFullScreenOpen(), defeatOpen = Screens::IsOpen("Defeat");
    // The canvases are disabled as a whole, so a banner's own state and fade are untouched while a
    // screen covers it.
    for (Canvas* canvas : bannerCanvases_)
        canvas->SetEnabled(!BattleSwitches::IsHidden() && !screenOpen && !defeatOpen);
    joystick_->SetActive(hasJoystick_ && !defeatOpen);
    // The first condition that holds wins. A hidden battle draws nothing, whatever is open. A full
    // screen leaves only the background unless the battle camera is on stage; in that case the
    // card table can still reduce the drawing to the fighters.
    SetDrawnLayers(BattleSwitches::IsHidden()                 ? DrawnLayers::None
                   : screenOpen && !BattleCamera::IsOnStage() ? DrawnLayers::Background
                   : Screens::IsOpen("CardTable")             ? DrawnLayers::Fighters
                                                              : DrawnLayers::Everything);
}

// Draws only these parts of the field. Behind the cards of a Horde Night the texts and bars over the fighters
// are missing, because they would mix with the texts on the cards. Most screens show the hero on their stage,
// where no monster should walk about, so only the background is drawn behind them. The chat and the settings
// show the fight itself there.
void BattleHud::SetDrawnLayers(DrawnLayers layers) {
    // Step asks again on every call, but the canvas and the mask need a change only when the
    // choice differs.
    if (drawnLayers_ == layers) return;
    drawnLayers_ = layers;
    fieldOverlay_->SetEnabled(layers == DrawnLayers::Everything);
    Camera* camera = Camera::Main();
    if (!camera) return;
    // The mask is saved before this method first changes it, because there is no other way to
    // restore it after None or Background. Everything and Fighters both use the saved mask and
    // differ only in the overlay canvas.
    if (!fullMask_) fullMask_ = camera->layerMask;
    camera->layerMask = layers == DrawnLayers::None         ? 0
                        : layers == DrawnLayers::Background ? LayerMask("BG")
                                                            : *fullMask_;
}
