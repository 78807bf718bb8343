#include "ui/plan/power_plate.h"

#include <algorithm>
#include <utility>

#include "core/format_string.h"
#include "data/records/constants.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/derived/stat_totals.h"
#include "ui/kit/ink.h"

REGISTER_COMPONENT(PowerPlate)

namespace {

constexpr float Counting = 0.3f, Staying = 2, Fading = 0.3f;

}  // namespace

void PowerPlate::Bind(Binder& bind) {
    bind.Part("valueText", value_);
    bind.Part("change", change_);
    bind.Value("damage", damage_);
}

BigInt PowerPlate::Measure(const StatTotals& totals) const {
    return damage_ ? totals.Attack() * totals.Total(eEffectType::DmgFinal) / dConst::RateMax
                   : totals.BattlePower();
}

BigInt PowerPlate::MeasureNow() const {
    return Measure(loadout_ ? loadout_() : StatTotals::Instance);
}

void PowerPlate::ShowPowerOf(std::function<StatTotals()> loadout) {
    loadout_ = std::move(loadout);
    Begin();
}

void PowerPlate::Shown() {
    strength_ = Changes::Listen(Change::Strength, [this](int) { Follow(); });
    appears_ = true;
    Begin();
}

void PowerPlate::Begin() {
    power_ = shown_ = MeasureNow();
    value_->SetText(FormatString::TextBigNumber(shown_));
    EndAdding();
}

void PowerPlate::Preview(const BigInt& change) {
    if (adding_ && change == 0) return;
    adding_ = false;
    ShowChange(change);
}

void PowerPlate::PreviewWith(const StatTotals& totals) {
    Preview(Measure(totals) - MeasureNow());
}

void PowerPlate::EndAdding() {
    adding_ = false;
    ShowChange(0);
}

void PowerPlate::ShowChange(const BigInt& change) {
    const bool isGain = change > 0;
    change_->SetText(
        change == 0 ? "" : (isGain ? "▲" : "▼") + FormatString::TextBigNumber(isGain ? change : -change));
    change_->color = isGain ? Ink::Better : Ink::Worse;
}

void PowerPlate::Follow() {
    if (appears_) return Begin();
    const BigInt power = MeasureNow();
    if (power == power_) return;
    if (!adding_) {
        adding_ = true;
        before_ = power_;
    }
    countedFrom_ = shown_;
    power_ = power;
    sinceChange_ = 0;
    ShowChange(power_ - before_);
}

void PowerPlate::LateFrame() {
    appears_ = false;
    sinceChange_ += Time::Unscaled();
    if (shown_ != power_) {
        const int thousandths = int(std::min(1.f, sinceChange_ / Counting) * 1000);
        shown_ = countedFrom_ + (power_ - countedFrom_) * thousandths / 1000;
        value_->SetText(FormatString::TextBigNumber(shown_));
    }
    if (!adding_ || sinceChange_ < Staying) return;
    change_->color.a = 1 - (sinceChange_ - Staying) / Fading;
    if (change_->color.a <= 0) EndAdding();
}
