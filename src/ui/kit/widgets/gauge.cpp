#include "ui/kit/widgets/gauge.h"

#include <algorithm>
#include <cmath>

#include "core/format_string.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/kit/text_colors.h"

REGISTER_COMPONENT(Gauge)

namespace {

const Color ReadyTint = Color::Hex(0x8ca08c);  // Darkens the green bar, as white text is hard to read on it.
constexpr float TextOffsetBesideArrow = -9;
constexpr float MinSlashDistance = 0.03f;  // Fraction of the bar's width.

}  // namespace

void Gauge::Bind(Binder& bind) {
    bind.Part("", bar_);
    bind.Part("area/fill", fill_);
    bind.Part("label", text_);
    bind.Part("arrow", arrow_);
    bind.Value("ready", readySprite_);
    if (fill_) normalSprite_ = fill_->GetSprite();
}

void Gauge::Set(float fraction, std::string text, bool ready) {
    fill_->SetSprite(ready ? readySprite_ : normalSprite_);
    fill_->color = ready ? ReadyTint : TextColors::Plain;
    arrow_->SetActive(ready);
    text_->object->SetAnchoredPosition({ready ? TextOffsetBesideArrow : 0, 0});
    text_->SetText(std::move(text));
    bar_->Set(HideBarEndBehindSlash(std::clamp(fraction, 0.f, 1.f)), false);
}

// Hides the bar's end behind the slash in "5 / 10" if it is close, as it would look like a second slash.
float Gauge::HideBarEndBehindSlash(float fraction) const {
    const size_t found = text_->Text().find('/');
    const float width = fill_->object->Parent()->LocalRect().width;
    if (found == std::string::npos || width <= 0) return fraction;
    const auto slash = size_t(Text::Length(text_->Text().substr(0, found)));
    const float middle = (text_->CaretX(slash) + text_->CaretX(slash + 1)) / 2;
    const Rect area = text_->object->LocalRect();
    const float slashFraction = 0.5f + (middle - area.x - area.width / 2) / width;
    return std::abs(slashFraction - fraction) < MinSlashDistance ? slashFraction : fraction;
}

void Gauge::SetCount(int owned, int needed) {
    SetCount(owned, needed, owned >= needed);
}

void Gauge::SetCount(int owned, int needed, bool ready) {
    const float fraction = needed > 0 ? float(owned) / float(needed) : 1;
    Set(fraction,
        FormatString::TextCountPerBlank(FormatString::TextInt(owned), FormatString::TextInt(needed)), ready);
}

void Gauge::SetMax() {
    Set(1, {});
    text_->SetKey("all_max");
}
