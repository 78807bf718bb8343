/*
 * Carries blows through a row of health steps and shows the result on a bar. Start sets the table,
 * Take spends damage on it and may pass several steps at once, and the bar's Show methods write
 * parts of that state to the widgets. Past the end of the table, its last entry repeats.
 */
#include "battle/damage_record.h"

#include <algorithm>
#include <iterator>
#include <limits>

#include "battle/battle_hud.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "engine/ui/widgets.h"

namespace {

constexpr Color clrHps[] = {Color::Hex(0xff5a5a), Color::Hex(0xff9a3c), Color::Hex(0xffd23e),
                            Color::Hex(0x5ad06a), Color::Hex(0x4aa8ff), Color::Hex(0xc07aff)};

}  // namespace

// A step without health would never end a blow.
void SteppedHp::Start(std::vector<BigInt> steps) {
    steps_ = std::move(steps);
    if (steps_.empty()) steps_.emplace_back();
    for (BigInt& health : steps_) health = std::max(health, BigInt(1));
    step_ = 0;
    left_ = Whole();
}

int SteppedHp::iRealStep() const {
    // step_ keeps counting past the table, so the index is held at the last entry: with 3 steps,
    // step 7 uses entry 2.
    return std::min(step_, int(steps_.size()) - 1);
}

float SteppedHp::Filled() const {
    // Scaling before the whole-number division keeps the fraction: 1 of 3 gives 3333, then 0.3333.
    return (left_ * 10'000 / Whole()).ToFloat() / 10'000;
}

bool SteppedHp::Take(BigInt damage) {
    const int before = step_;
    while (damage >= left_ && step_ < int(steps_.size())) {
        damage -= left_;
        ++step_;
        left_ = Whole();
    }
    // Beyond the table all steps are alike, however many a blow takes.
    if (damage >= left_) {
        // With steps of 100 and 200, a blow of 750 leaves the loop at step 2 with 450 to go. It
        // takes 200, then 250 / 200 passes one more, so step_ becomes 4 and 150 of 200 is left.
        damage -= left_;
        const BigInt whole = Whole();
        step_ = (BigInt(step_) + 1 + damage / whole).ToInt();
        left_ = whole;
        damage %= whole;
    }
    left_ -= damage;
    return step_ != before;
}

StepHpBar::StepHpBar(const HudParts& parts)
    : sldStepHp(parts.Get<Slider>("stephpinfo/[0]")),
      imgStepHpBack(parts.Get<Image>("stephpinfo/[0]/back")),
      imgStepHpFront(parts.Get<Image>("stephpinfo/[0]/area/fill")),
      txtStepHpTime(parts.Get<Label>("stephpinfo/[1]")),
      txtStepHpStep(parts.Get<Label>("stephpinfo/[2]")),
      txtStepHpHp(parts.Get<Label>("stephpinfo/[3]")) {}

void StepHpBar::ShowStep(const SteppedHp& hp, const char* key) {
    const size_t step = size_t(hp.iBattleStep());
    imgStepHpFront->color = clrHps[step % std::size(clrHps)];
    // The next step's color lies behind the current one; after the sixth color the first follows
    // again.
    imgStepHpBack->color = clrHps[(step + 1) % std::size(clrHps)];
    txtStepHpStep->SetText(
        FormatString::StringFormat(LocalizationText::GetText(key), int64_t{hp.iBattleStep()} + 1));
}

void StepHpBar::ShowLeft(const SteppedHp& hp) {
    sldStepHp->Set(hp.Filled(), false);
}

void StepHpBar::ShowNumbers(const SteppedHp& hp) {
    txtStepHpHp->SetText(FormatString::TextCntPerRed2Blank(FormatString::BigIntString1(hp.Left()),
                                                           FormatString::BigIntString1(hp.Whole())));
}

void StepHpBar::ShowTotal(const BigInt& damage) {
    txtStepHpHp->SetText(FormatString::BigIntString1(damage));
}

void StepHpBar::ShowTime(int seconds) {
    txtStepHpTime->SetText(std::to_string(seconds));
}
