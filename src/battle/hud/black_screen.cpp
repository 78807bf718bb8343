#include "battle/hud/black_screen.h"

#include "battle/hud/hud_parts.h"
#include "engine/ui/graphics.h"

BlackScreen::BlackScreen(const HudParts& parts)
    : cover_(parts.Get<Group>("overField/cover")->object),
      line_(parts.Find("overField/cover/line")),
      title_(parts.Get<Label>("overField/cover/title")) {}

void BlackScreen::Show(float seconds, const std::string& title) {
    title_->SetText(title);
    line_->SetActive(!title.empty());
    Fade(1, seconds);
    if (seconds <= 0) fade_.Finish();
}

void BlackScreen::Hide(float seconds) {
    Fade(0, seconds);
    fade_.OnDone([cover = cover_] { cover->SetActive(false); });
}

void BlackScreen::Fade(float alpha, float seconds) {
    fade_.Kill();
    cover_->SetActive(true);
    fade_ = Tween::Fade(cover_, alpha, seconds).SetEase(Ease::InOutSine);
}
