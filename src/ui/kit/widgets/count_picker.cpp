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
    bind.Part("count/label", text_);
    bind.Part("min", min_);
    bind.Part("less", less_);
    bind.Part("moreButton", more_);
    bind.Part("maxButton", max_);
    bind.On("Least", [this](const HandlerValue&) { Change(least_); });
    bind.On("Less", [this](const HandlerValue&) { Change(count_ - 1); });
    bind.On("More", [this](const HandlerValue&) { Change(count_ < most_ ? count_ + 1 : most_); });
    bind.On("Most", [this](const HandlerValue&) { Change(most_); });
}

void CountPicker::Show(int min, int max, int count) {
    least_ = min;
    most_ = std::max(min, max);
    count_ = std::clamp(count, least_, most_);
    text_->SetText(FormatString::TextInt(count_));
    for (Button* button : {min_, less_}) button->SetInteractable(count_ > least_);
    for (Button* button : {more_, max_}) button->SetInteractable(count_ < most_);
}

void CountPicker::Change(int count) {
    if (std::clamp(count, least_, most_) == count_) return;
    Show(least_, most_, count);
    ButtonSound::Play();
    if (onChange) onChange(count_);
}
