#include "ui/kit/input_cover.h"

#include <utility>

#include "engine/scene/tween.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"

namespace {

constexpr float Patience = 0.35f;  // most waits are over before the player notices one

Ref<Object> cover;
int holds = 0;
int era = 1;
int asides = 0;

// Shows the spinner after a delay.
void DelaySign(float seconds) {
    Object* sign = cover->Child("wait");
    Tween::KillAll(sign);
    Tween::Fade(sign, 1, 0.2f).From(0).After(seconds).OnRealTime();
}

void Show(bool shown) {
    shown = shown && asides == 0;
    if (!cover || cover->ActiveSelf() == shown) return;
    Object* sign = cover->Child("wait");
    Tween::KillAll(sign);
    Tween::KillAll(sign->Child("indicator"));
    if (shown) {
        DelaySign(Patience);
        Tween::Rotate(sign->Child("indicator"), -360, 1.1f).With(Ease::Linear).Loop().OnRealTime();
    }
    cover->SetActive(shown);
}

}  // namespace

void InputCover::Init() {
    if (cover) return;
    cover = ScreenFile::Make("InputCover", World::Persistent());
    Show(IsOn());
}

void InputCover::Hold() {
    ++holds;
    Show(true);
}

void InputCover::Release() {
    if (holds > 0) --holds;
    if (!holds) Show(false);
}

void InputCover::Reset() {
    holds = 0;
    ++era;
    Show(false);
}

bool InputCover::IsOn() {
    return holds > 0;
}

InputCover::Aside::Aside() {
    ++asides;
    Show(false);
}

InputCover::Aside::~Aside() {
    --asides;
    Show(IsOn());
}

InputCover::Held InputCover::Take() {
    Hold();
    Held held;
    held.round_ = era;
    return held;
}

InputCover::Held InputCover::Pause(float seconds) {
    Held held = Take();
    if (cover) DelaySign(seconds + Patience);
    return held;
}

InputCover::Held::Held(Held&& other) noexcept : round_(std::exchange(other.round_, 0)) {}

InputCover::Held& InputCover::Held::operator=(Held&& other) noexcept {
    if (this != &other) {
        Release();
        round_ = std::exchange(other.round_, 0);
    }
    return *this;
}

void InputCover::Held::Release() {
    if (std::exchange(round_, 0) == era) InputCover::Release();
}
