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
    return fade && fade->object->Get<Canvas>()->Enabled();
}

void Fade::SetColor(Color color) {
    Fade* fade = Current();
    if (!fade) return;
    fade->running_.Kill();
    if (fade->uncovering_) fade->Switch(false);  // The fade's own end would have done this.
    fade->sheet_->Get<Image>()->color = color;
}

void Fade::To(Color color, float seconds) {
    if (Fade* fade = Current()) fade->Begin(Tween::Tint(fade->sheet_, color, seconds));
}

void Fade::Out(float seconds) {
    if (Fade* fade = Current()) fade->Begin(Tween::Fade(fade->sheet_, 1, seconds));
}

void Fade::In(float seconds) {
    Fade* fade = Current();
    if (!fade) return;
    fade->Begin(Tween::Fade(fade->sheet_, 0, seconds).OnDone([fade] { fade->Switch(false); }));
    fade->uncovering_ = true;
}

void Fade::OutIn(float out, float in) {
    Fade* fade = Current();
    if (!fade) return;
    Tween sequence = Tween::Sequence(fade->sheet_);
    sequence.Append(Tween::Fade(fade->sheet_, 1, out).With(Ease::Linear))
        .Append(Tween::Fade(fade->sheet_, 0, in).With(Ease::Linear))
        .OnDone([fade] { fade->Switch(false); });
    fade->Begin(sequence);
    sequence.Play();
}

void Fade::Begin(Tween tween) {
    running_.Kill();
    running_ = tween.OnRealTime().With(Ease::Linear);
    Switch(true);
}

void Fade::Switch(bool on) {
    uncovering_ = false;
    object->Get<Canvas>()->SetEnabled(on);
}
