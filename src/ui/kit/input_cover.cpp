/*
 * Works out from the holds and one flag whether the cover is shown. The public calls change these
 * and then run Update, which switches the cover and its spinner. This also works before Init: the
 * state is kept, and Init applies it to the new cover.
 */
#include "ui/kit/input_cover.h"

#include "engine/scene/tween.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"

namespace {

constexpr float SpinnerDelay = 0.35f;  // Seconds. Most requests end sooner and show no spinner.

Ref<Object> cover;
void Update();

Holds holds(Update), hidingHolds(Update);
bool keptUntilReset = false;

void ShowSpinnerAfter(float seconds) {
    Object* spinner = cover->Child("wait");
    // Ends the earlier fade first, so that ShowForPause can replace the delay Update has just set.
    Tween::KillAll(spinner);
    Tween::Fade(spinner, 1, 0.2f).StartFrom(0).SetDelay(seconds).UseRealTime();
}

void Update() {
    // Hiding wins over everything else, even KeepUntilReset.
    const bool shown = InputCover::IsOn() && !hidingHolds.IsHeld();
    // A further hold changes nothing here, so it doesn't restart the spinner's delay.
    if (!cover || cover->IsActiveSelf() == shown) return;
    Object* spinner = cover->Child("wait");
    Tween::KillAll(spinner);
    Tween::KillAll(spinner->Child("indicator"));
    if (shown) {
        ShowSpinnerAfter(SpinnerDelay);
        Tween::Rotate(spinner->Child("indicator"), -360, 1.1f).SetEase(Ease::Linear).Loop().UseRealTime();
    }
    cover->SetActive(shown);
}

}  // namespace

void InputCover::Init() {
    if (cover) return;
    cover = ScreenFile::MakeFromTemplate("InputCover", World::PersistentRoot());
    Update();
}

Hold InputCover::Show() {
    Hold hold = holds.Acquire();
    Update();
    return hold;
}

Hold InputCover::ShowForPause(float seconds) {
    Hold hold = Show();
    // For a pause of 2 seconds the spinner begins to appear after 2.35.
    if (cover) ShowSpinnerAfter(seconds + SpinnerDelay);
    return hold;
}

void InputCover::KeepUntilReset() {
    keptUntilReset = true;
    Update();
}

void InputCover::Reset() {
    keptUntilReset = false;
    // The holds of Hide are left alone, so a message that is open stays answerable.
    holds.Reset();
    Update();
}

bool InputCover::IsOn() {
    return keptUntilReset || holds.IsHeld();
}

Hold InputCover::Hide() {
    Hold hold = hidingHolds.Acquire();
    Update();
    return hold;
}
