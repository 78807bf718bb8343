/*
 * Shows one step of a SteppedHp: ShowStep sets the colours and the step's label, ShowLeft the
 * slider. ShowNumbers and ShowTotal write to the same label, so the later call wins. Nothing
 * refreshes by itself; the caller repeats the calls when the values change.
 */
#include "battle/step_hp_bar.h"

#include <iterator>

#include "battle/hud_parts.h"
#include "battle/stepped_hp.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/widgets.h"

namespace {

constexpr Color clrHps[] = {Color::Hex(0xff5a5a), Color::Hex(0xff9a3c), Color::Hex(0xffd23e),
                            Color::Hex(0x5ad06a), Color::Hex(0x4aa8ff), Color::Hex(0xc07aff)};

}  // namespace

// Keeps the pointer to the key, not a copy, so the text must outlive the bar.
StepHpBar::StepHpBar(const HudParts& parts, const char* stepKey)
    : stepKey_(stepKey),
      sldStepHp(parts.Get<Slider>("stephpinfo/[0]")),
      imgStepHpBack(parts.Get<Image>("stephpinfo/[0]/back")),
      imgStepHpFront(parts.Get<Image>("stephpinfo/[0]/area/fill")),
      txtStepHpTime(parts.Get<Label>("stephpinfo/[1]")),
      txtStepHpStep(parts.Get<Label>("stephpinfo/[2]")),
      txtStepHpHp(parts.Get<Label>("stephpinfo/[3]")) {}

void StepHpBar::ShowStep(const SteppedHp& hp) {
    // Steps count from 0, and the six colours repeat: step 5 has the last colour in front and the
    // first behind it, and its label says 6.
    const size_t step = size_t(hp.iBattleStep());
    imgStepHpFront->color = clrHps[step % std::size(clrHps)];
    imgStepHpBack->color = clrHps[(step + 1) % std::size(clrHps)];
    txtStepHpStep->SetText(
        FormatString::StringFormat(LocalizationText::GetText(stepKey_), int64_t{hp.iBattleStep()} + 1));
}

void StepHpBar::ShowLeft(const SteppedHp& hp) {
    sldStepHp->Set(hp.Filled(), false);
}

void StepHpBar::ShowNumbers(const SteppedHp& hp) {
    txtStepHpHp->SetText(FormatString::TextCountPerOrangeBlank(FormatString::TextBigNumber(hp.Left()),
                                                               FormatString::TextBigNumber(hp.Whole())));
}

void StepHpBar::ShowTotal(const BigInt& damage) {
    txtStepHpHp->SetText(FormatString::TextBigNumber(damage));
}

void StepHpBar::ShowTime(int seconds) {
    txtStepHpTime->SetText(std::to_string(seconds));
}
