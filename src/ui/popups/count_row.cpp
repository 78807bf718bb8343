/*
 * Keeps one whole count inside a range and shows it on a slider, a label and four buttons. Offer
 * stores the range and sets the first count. After that the buttons go through Step, which adds
 * the sound, while the slider goes straight to Set. Set limits the count and updates the widgets
 * before it calls onChange, so a listener already reads the new Count().
 */
#include "ui/popups/count_row.h"

#include <algorithm>
#include <cmath>

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(CountRow)

void CountRow::Bind(Binder& bind) {
    bind.Part("slider", slider_);
    bind.Part("buttons/count/label", label_);
    bind.Part("buttons/least", least_);
    bind.Part("buttons/fewer", fewer_);
    bind.Part("buttons/more", more_);
    bind.Part("buttons/most", most_);
    bind.On("Fewer", [this](const HandlerValue&) { Step(count_ - (count_ > range_.least)); });
    bind.On("More", [this](const HandlerValue&) { Step(count_ + (count_ < range_.most)); });
    bind.On("Least", [this](const HandlerValue&) { Step(range_.least); });
    bind.On("Most", [this](const HandlerValue&) { Step(range_.most); });
    bind.On("Slide", [this](const HandlerValue&) {
        // Limited before the cast, because the slider works with floats: a `most` of 2147483647
        // becomes 2147483648, which doesn't fit into an int.
        Set(int(std::min<long long>(std::llrint(slider_->Value()), range_.most)));
    });
}

void CountRow::Offer(CountRange range) {
    // std::clamp in Set needs least <= most, so a range from 5 to 3 becomes 5 to 5.
    range.most = std::max(range.least, range.most);
    range_ = range;
    slider_->interactable = range.least < range.most;
    // With only one count, such as 4, the slider runs from 0 to 4 and stands at its full end.
    slider_->lowest = slider_->interactable ? float(range.least) : 0;
    slider_->highest = float(range.most);
    Set(range.first);
}

void CountRow::Step(int count) {
    if (count == count_) return;
    ButtonSound::Play();
    Set(count);
}

void CountRow::Set(int count) {
    count_ = std::clamp(count, range_.least, range_.most);
    slider_->Set(float(count_), false);
    slider_->Refresh();
    label_->SetText(FormatString::TextInt(count_));
    for (Button* button : {least_, fewer_}) button->SetInteractable(count_ > range_.least);
    for (Button* button : {more_, most_}) button->SetInteractable(count_ < range_.most);
    if (onChange) onChange();
}
