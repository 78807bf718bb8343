#include "ui/kit/widgets/count_picker.h"

#include <algorithm>

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(CountPicker)

void CountPicker::Bind(Binder& bind) {
    bind.Part("count/label", label_);
    bind.Part("min", minButton_);
    bind.Part("less", lessButton_);
    bind.Part("moreButton", moreButton_);
    bind.Part("maxButton", maxButton_);
    bind.On("Least", [this](const HandlerValue&) { Change(minCount_); });
    bind.On("Less", [this](const HandlerValue&) { Change(count_ - 1); });
    // Never adds to the maximum, which may be INT_MAX.
    bind.On("More", [this](const HandlerValue&) { Change(count_ < maxCount_ ? count_ + 1 : maxCount_); });
    bind.On("Most", [this](const HandlerValue&) { Change(maxCount_); });
}

void CountPicker::Show(int min, int max, int count) {
    minCount_ = min;
    maxCount_ = std::max(min, max);
    count_ = std::clamp(count, minCount_, maxCount_);
    label_->SetText(FormatString::TextInt(count_));
    for (Button* button : {minButton_, lessButton_}) button->SetInteractable(count_ > minCount_);
    for (Button* button : {moreButton_, maxButton_}) button->SetInteractable(count_ < maxCount_);
}

void CountPicker::Change(int count) {
    if (std::clamp(count, minCount_, maxCount_) == count_) return;
    Show(minCount_, maxCount_, count);
    ButtonSound::Play();
    if (onChange) onChange(count_);
}
