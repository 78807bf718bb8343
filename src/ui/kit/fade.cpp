/*
 * Fades a sheet over the view. The fades differ only in the tween and the final step they hand to
 * Begin, which drops the running tween and switches the canvas on. Only the end of FadeIn switches
 * it off again.
 */
#include "ui/kit/fade.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Fade)

void Fade::Bind(Binder& bind) {
    bind.Part("[0]", sheet_);
}

bool Fade::IsOn() const {
    return object->Get<Canvas>()->Enabled();
}

void Fade::SetColor(Color color, float alpha) {
    running_.Kill();
    // The canvas stays as it is, so a colour set while it is off appears with the next fade.
    sheet_->Get<Image>()->color = color.WithAlpha(alpha);
}

// The newest fade decides: the end of an older one would switch the sheet off under it.
void Fade::Begin(Tween tween, std::function<void()> done) {
    running_.Kill();
    running_ = tween.OnRealTime().With(Ease::Linear);
    if (done) running_.OnDone(std::move(done));
    object->Get<Canvas>()->SetEnabled(true);
}

void Fade::FadeColor(float seconds, Color color) {
    Begin(Tween::Tint(sheet_, color, seconds));
}

void Fade::FadeOut(float seconds) {
    Begin(Tween::Fade(sheet_, 1, seconds));
}

void Fade::FadeIn(float seconds) {
    Begin(Tween::Fade(sheet_, 0, seconds), [this] { object->Get<Canvas>()->SetEnabled(false); });
}

void Fade::FadeOutIn(float out, float in) {
    // The second half starts from the first one's end, so a fade begun in between cancels both.
    Begin(Tween::Fade(sheet_, 1, out), [this, in] { FadeIn(in); });
}
