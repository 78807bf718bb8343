#include "ui/kit/input_cover.h"

#include "engine/scene/tween.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"

namespace {

constexpr float Patience = 0.35f;  // Seconds. Most requests end sooner and show no spinner.

Ref<Object> cover;
void Update();

Holds holds(Update), asides(Update);
bool keptUntilReset = false;

// Shows the spinner after a delay.
void DelaySign(float seconds) {
    Object* spinner = cover->Child("wait");
    Tween::KillAll(spinner);
    Tween::Fade(spinner, 1, 0.2f).From(0).After(seconds).OnRealTime();
}

void Update() {
    const bool shown = InputCover::IsOn() && !asides.Any();
    if (!cover || cover->ActiveSelf() == shown) return;
    Object* spinner = cover->Child("wait");
    Tween::KillAll(spinner);
    Tween::KillAll(spinner->Child("indicator"));
    if (shown) {
        DelaySign(Patience);
        Tween::Rotate(spinner->Child("indicator"), -360, 1.1f).With(Ease::Linear).Loop().OnRealTime();
    }
    cover->SetActive(shown);
}

}  // namespace

void InputCover::Init() {
    if (cover) return;
    cover = ScreenFile::Make("InputCover", World::Persistent());
    Update();
}

Hold InputCover::Take() {
    Hold hold = holds.Take();
    Update();
    return hold;
}

Hold InputCover::Pause(float seconds) {
    Hold hold = Take();
    if (cover) DelaySign(seconds + Patience);
    return hold;
}

void InputCover::KeepUntilReset() {
    keptUntilReset = true;
    Update();
}

void InputCover::Reset() {
    keptUntilReset = false;
    holds.Reset();
    Update();
}

bool InputCover::IsOn() {
    return keptUntilReset || holds.Any();
}

Hold InputCover::PutAside() {
    Hold hold = asides.Take();
    Update();
    return hold;
}
