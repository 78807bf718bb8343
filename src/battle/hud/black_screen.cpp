/*
 * Fades a black screen in and out between battles, underlining the title if there is one. Show and
 * Hide share a single tween through Fade, so the latest call wins.
 */
#include "battle/hud/black_screen.h"

#include "battle/hud/hud_parts.h"
#include "engine/ui/graphics.h"

BlackScreen::BlackScreen(const HudParts& parts)
    : blackScreen_(parts.Get<Group>("overField/blackScreen")->object),
      underline_(parts.Find("overField/blackScreen/line")),
      title_(parts.Get<Label>("overField/blackScreen/title")) {}

void BlackScreen::Show(float seconds, const std::string& title) {
    title_->SetText(title);
    underline_->SetActive(!title.empty());
    Fade(1, seconds);
    // Without a duration the screen must be black before the caller goes on.
    if (seconds <= 0) fade_.Finish();
}

void BlackScreen::Hide(float seconds) {
    Fade(0, seconds);
    fade_.OnDone([screen = blackScreen_] { screen->SetActive(false); });
}

void BlackScreen::Fade(float alpha, float seconds) {
    // This stops an unfinished Hide, whose last step would switch the screen off after a new Show.
    fade_.Kill();
    blackScreen_->SetActive(true);
    fade_ = Tween::Fade(blackScreen_, alpha, seconds).SetEase(Ease::InOutSine);
}
