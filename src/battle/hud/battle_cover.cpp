/*
 * Fades the cover over the field in and out, with an optional title. Both directions go through
 * Fade and share one tween, so a new fade replaces the last.
 */
#include "battle/hud/battle_cover.h"

#include "battle/hud/hud_parts.h"
#include "engine/ui/graphics.h"

BattleCover::BattleCover(const HudParts& parts)
    : cover_(parts.Get<Group>("overField/cover")->object),
      line_(parts.Find("overField/cover/line")),
      title_(parts.Get<Label>("overField/cover/title")) {}

void BattleCover::Show(float seconds, const std::string& title) {
    title_->SetText(title);
    line_->SetActive(!title.empty());
    Fade(1, seconds);
    // With no duration the cover has to be opaque at once.
    if (seconds <= 0) fade_.Finish();
}

void BattleCover::Hide(float seconds) {
    Fade(0, seconds);
    fade_.OnDone([cover = cover_] { cover->SetActive(false); });
}

void BattleCover::Fade(float alpha, float seconds) {
    // A Hide still under way would otherwise switch the cover off during the new fade.
    fade_.Kill();
    cover_->SetActive(true);
    fade_ = Tween::Fade(cover_, alpha, seconds).SetEase(Ease::InOutSine);
}
