/*
 * Holds a count between two limits and keeps a slider, a label and four buttons in step with it.
 * SetRange has to come first for limits other than 1 to 1. Both ways of input, ChangeByButton and
 * the slider's handler, end in Set, the one place that writes count_.
 */
#include "ui/popups/count_slider.h"

#include <algorithm>
#include <cmath>

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(CountSlider)

void CountSlider::Bind(Binder& bind) {
    bind.Part("slider", slider_);
    bind.Part("buttons/count/label", label_);
    bind.Part("buttons/least", minButton_);
    bind.Part("buttons/fewer", fewerButton_);
    bind.Part("buttons/more", moreButton_);
    bind.Part("buttons/most", maxButton_);
    // The comparison counts as 1 or 0: with min = 1, a count of 5 goes to 4, but 1 stays 1 and
    // ChangeByButton ignores it.
    bind.On("Fewer", [this](const HandlerValue&) { ChangeByButton(count_ - (count_ > range_.min)); });
    bind.On("More", [this](const HandlerValue&) { ChangeByButton(count_ + (count_ < range_.max)); });
    bind.On("Least", [this](const HandlerValue&) { ChangeByButton(range_.min); });
    bind.On("Most", [this](const HandlerValue&) { ChangeByButton(range_.max); });
    bind.On("Slide", [this](const HandlerValue&) {
        // The upper limit is applied as long long, since a rounded float near the largest int may
        // lie above it.
        Set(int(std::min<long long>(std::llrint(slider_->Value()), range_.max)));
    });
}

void CountSlider::SetRange(CountRange range) {
    // Keeps the limits in order for std::clamp in Set; the lower one wins if they are swapped.
    range.max = std::max(range.min, range.max);
    range_ = range;
    slider_->interactable = range.min < range.max;
    // If there is only one count, the slider is full.
    slider_->minValue = slider_->interactable ? float(range.min) : 0;
    slider_->maxValue = float(range.max);
    Set(range.initial);
}

void CountSlider::ChangeByButton(int count) {
    if (count == count_) return;
    ButtonSound::Play();
    Set(count);
}

void CountSlider::Set(int count) {
    count_ = std::clamp(count, range_.min, range_.max);
    slider_->Set(float(count_), false);
    slider_->Refresh();
    label_->SetText(FormatString::TextInt(count_));
    for (Button* button : {minButton_, fewerButton_}) button->SetInteractable(count_ > range_.min);
    for (Button* button : {moreButton_, maxButton_}) button->SetInteractable(count_ < range_.max);
    // Runs even if the count is the same as before, so a call doesn't prove a change.
    if (onChange) onChange();
}
