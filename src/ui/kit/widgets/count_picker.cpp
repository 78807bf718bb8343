/*
 * Keeps a count within a range and shows it on a label, four buttons and an optional slider. Each
 * input ends in Change, which draws everything anew through Show and then calls onChange. Show
 * alone doesn't call onChange, so code can set a range without hearing its own change.
 */
#include "ui/kit/widgets/count_picker.h"

#include <algorithm>
#include <cmath>

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(CountPicker)

void CountPicker::Bind(Binder& bind) {
    if (object->Child("slider")) bind.Part("slider", slider_);
    bind.Part("buttons/count/label", label_);
    bind.Part("buttons/least", leastButton_);
    bind.Part("buttons/fewer", fewerButton_);
    bind.Part("buttons/more", moreButton_);
    bind.Part("buttons/most", mostButton_);
    bind.On("Least", [this](const HandlerValue&) { ChangeByButton(range_.min); });
    // The comparison adds 0 or 1, so the count stops at the end of the range.
    bind.On("Fewer", [this](const HandlerValue&) { ChangeByButton(count_ - (count_ > range_.min)); });
    bind.On("More", [this](const HandlerValue&) { ChangeByButton(count_ + (count_ < range_.max)); });
    bind.On("Most", [this](const HandlerValue&) { ChangeByButton(range_.max); });
    bind.On("Slide", [this](const HandlerValue&) {
        // A float can't hold each large int: a maximum of 2147483647 becomes 2147483648. The limit
        // is therefore applied before the cast to int.
        Change(int(std::min<long long>(std::llrint(slider_->Value()), range_.max)));
    });
}

void CountPicker::Show(CountRange range) {
    // std::clamp needs min <= max. A range of 1 to 0 becomes 1 to 1.
    range.max = std::max(range.min, range.max);
    range_ = range;
    count_ = std::clamp(range.initial, range.min, range.max);
    label_->SetText(FormatString::TextInt(count_));
    for (Button* button : {leastButton_, fewerButton_}) button->SetInteractable(count_ > range.min);
    for (Button* button : {moreButton_, mostButton_}) button->SetInteractable(count_ < range.max);
    if (!slider_) return;
    slider_->interactable = range.min < range.max;
    // If there is only one count, the slider is full.
    slider_->minValue = slider_->interactable ? float(range.min) : 0;
    slider_->maxValue = float(range.max);
    slider_->Set(float(count_), false);
    slider_->Refresh();
}

void CountPicker::Change(int count) {
    Show({range_.min, range_.max, count});
    if (onChange) onChange();
}

void CountPicker::ChangeByButton(int count) {
    if (count == count_) return;
    ButtonSound::Play();
    Change(count);
}
