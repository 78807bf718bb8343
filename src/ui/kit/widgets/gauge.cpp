/*
 * Turns a fraction or two counts into a bar, its text and its ready look. The SetCount overloads
 * and SetMax all go through Set, which writes each part anew, so nothing remains from the previous
 * state.
 */
#include "ui/kit/widgets/gauge.h"

#include <algorithm>

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/text_colors.h"

REGISTER_COMPONENT(Gauge)

namespace {

const Color ReadyTint = Color::Hex(0x8ca08c);  // Darkens the green bar, as white text is hard to read on it.
constexpr float TextOffsetBesideArrow = -9;

// Writes large counts short, such as 12.3A, as the bar of a tile is narrow.
std::string CountText(int count) {
    // 9999 is still written in full, 10000 is shortened.
    return count < 10'000 ? FormatString::TextInt(count) : FormatString::TextBigNumber(count);
}

}  // namespace

void Gauge::Bind(Binder& bind) {
    bind.Part("", bar_);
    bind.Part("area/fill", fill_);
    bind.Part("label", text_);
    bind.Part("arrow", arrow_);
    bind.Value("ready", readySprite_);
    // Set replaces the sprite of the fill, so the original one is kept here for the way back.
    if (fill_) normalSprite_ = fill_->GetSprite();
}

void Gauge::Set(float fraction, std::string text, bool ready) {
    fill_->SetSprite(ready ? readySprite_ : normalSprite_);
    fill_->color = ready ? ReadyTint : TextColors::Plain;
    arrow_->SetActive(ready);
    text_->object->SetAnchoredPosition({ready ? TextOffsetBesideArrow : 0, 0});
    text_->SetText(std::move(text));
    bar_->Set(std::clamp(fraction, 0.f, 1.f), false);
}

void Gauge::SetCount(int owned, int needed) {
    SetCount(owned, needed, owned >= needed);
}

void Gauge::SetCount(int owned, int needed, bool ready) {
    // With nothing needed the bar is full, which also avoids a division by zero. 7 of 5 gives 1.4,
    // which Set cuts to 1.
    const float fraction = needed > 0 ? float(owned) / float(needed) : 1;
    Set(fraction, FormatString::TextCountPerBlank(CountText(owned), CountText(needed)), ready);
}

void Gauge::SetMax() {
    // Clears the text and the ready look first. The key must come after it, as Set writes the
    // text.
    Set(1, {});
    text_->SetKey("all_max");
}
