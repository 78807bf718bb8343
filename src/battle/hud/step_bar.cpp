/*
 * Shows an endless boss's health as a bar whose two layers take their colors from a repeating
 * list. The caller supplies each value separately: ShowStep changes only the colors and the step's
 * number, and the fill, the time and the other text keep their values until their own methods are
 * called.
 */
#include "battle/hud/step_bar.h"

#include <iterator>

#include "battle/hud/hud_parts.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/widgets.h"

namespace {

constexpr Color StepColors[] = {Color::Hex(0xff5a5a), Color::Hex(0xff9a3c), Color::Hex(0xffd23e),
                                Color::Hex(0x5ad06a), Color::Hex(0x4aa8ff), Color::Hex(0xc07aff)};

}  // namespace

StepBar::StepBar(const HudParts& parts, const char* stepKey)
    : stepKey_(stepKey),
      bar_(parts.Get<Slider>("stepHealth/stepBar")),
      back_(parts.Get<Image>("stepHealth/stepBar/back")),
      front_(parts.Get<Image>("stepHealth/stepBar/area/fill")),
      time_(parts.Get<Label>("stepHealth/time")),
      step_(parts.Get<Label>("stepHealth/step")),
      numbers_(parts.Get<Label>("stepHealth/numbers")) {}

void StepBar::ShowStep(int brokenSteps) {
    // With 0 broken steps the first color is in front of the second. With 5 the last is in front
    // of the first, and 6 begins again.
    front_->color = StepColors[size_t(brokenSteps) % std::size(StepColors)];
    back_->color = StepColors[(size_t(brokenSteps) + 1) % std::size(StepColors)];
    // Steps are counted from 1 for the player. The sum is made in 64 bits, so that it can't
    // overflow an int.
    step_->SetText(Text::Format(LocalizationText::GetText(stepKey_), int64_t{brokenSteps} + 1));
}

void StepBar::ShowRemainingHealth(float fraction) {
    bar_->Set(fraction);
}

void StepBar::ShowNumbers(const std::string& text) {
    numbers_->SetText(text);
}

void StepBar::ShowTime(int seconds) {
    time_->SetText(std::to_string(seconds));
}
