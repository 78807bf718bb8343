/*
 * Covers and uncovers the view by tweening the colour or opacity of a sheet. The static calls act
 * on the current Fade and do nothing without one. Fades start through Begin, which replaces the
 * running tween and switches the canvas on; the end of In switches it off.
 */
#include "ui/kit/effects/fade.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Fade)

void Fade::Bind(Binder& bind) {
    bind.Part("sheet", sheet_);
}

bool Fade::IsOn() {
    const Fade* fade = Current();
    return fade && fade->object->Get<Canvas>()->IsEnabled();
}

void Fade::SetColor(Color color) {
    Fade* fade = Current();
    if (!fade) return;
    fade->tween_.Kill();
    if (fade->uncovering_) fade->SetCanvasEnabled(false);  // The killed tween would have done this.
    fade->sheet_->Get<Image>()->color = color;
}

void Fade::ToColor(Color color, float seconds) {
    if (Fade* fade = Current()) fade->Begin(Tween::Tint(fade->sheet_, color, seconds));
}

void Fade::Out(float seconds) {
    if (Fade* fade = Current()) fade->Begin(Tween::Fade(fade->sheet_, 1, seconds));
}

void Fade::In(float seconds) {
    Fade* fade = Current();
    if (!fade) return;
    fade->Begin(Tween::Fade(fade->sheet_, 0, seconds).OnDone([fade] { fade->SetCanvasEnabled(false); }));
    // Must come after Begin, which clears the flag through SetCanvasEnabled.
    fade->uncovering_ = true;
}

void Fade::OutIn(float outSeconds, float inSeconds) {
    if (Fade* fade = Current())
        fade->Begin(Tween::Fade(fade->sheet_, 1, outSeconds).OnDone([inSeconds] { In(inSeconds); }));
}

void Fade::Begin(Tween tween) {
    // Without this, an older In could reach its end and switch the canvas off under the new fade.
    tween_.Kill();
    tween_ = tween.UseRealTime().SetEase(Ease::Linear);
    SetCanvasEnabled(true);
}

void Fade::SetCanvasEnabled(bool on) {
    // Cleared on each switch, so only a running In leaves it true, and SetColor can tell that it
    // has interrupted one.
    uncovering_ = false;
    object->Get<Canvas>()->SetEnabled(on);
}
