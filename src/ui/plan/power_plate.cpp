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
#include "ui/kit/text_colors.h"

REGISTER_COMPONENT(PowerPlate)

namespace {

constexpr float CountingSeconds = 0.3f, ChangeVisibleSeconds = 2, ChangeFadeSeconds = 0.3f;

}  // namespace

void PowerPlate::Bind(Binder& bind) {
    bind.Part("valueText", value_);
    bind.Part("change", change_);
    bind.Value("damage", showsDamage_);
}

BigInt PowerPlate::PowerOf(const StatTotals& totals) const {
    return showsDamage_ ? totals.Attack() * totals.Total(eEffectType::DmgFinal) / dConst::RateMax
                        : totals.BattlePower();
}

BigInt PowerPlate::CurrentPower() const {
    return PowerOf(getTotals_ ? getTotals_() : StatTotals::Instance);
}

void PowerPlate::ShowPowerOf(std::function<StatTotals()> getTotals) {
    getTotals_ = std::move(getTotals);
    ShowAtOnce();
}

void PowerPlate::Shown() {
    strengthListener_ = Changes::Listen(Change::Strength, [this](int) { OnStrengthChanged(); });
    hasJustAppeared_ = true;
    ShowAtOnce();
}

void PowerPlate::ShowAtOnce() {
    power_ = shownPower_ = CurrentPower();
    value_->SetText(FormatString::TextBigNumber(shownPower_));
    HideChange();
}

void PowerPlate::PreviewChange(const BigInt& change) {
    if (showsRealChange_ && change == 0) return;
    showsRealChange_ = false;
    ShowChange(change);
}

void PowerPlate::PreviewTotals(const StatTotals& totals) {
    PreviewChange(PowerOf(totals) - CurrentPower());
}

void PowerPlate::HideChange() {
    showsRealChange_ = false;
    ShowChange(0);
}

void PowerPlate::ShowChange(const BigInt& change) {
    const bool isGain = change > 0;
    change_->SetText(
        change == 0 ? "" : (isGain ? "▲" : "▼") + FormatString::TextBigNumber(isGain ? change : -change));
    change_->color = isGain ? TextColors::Better : TextColors::Worse;
}

void PowerPlate::OnStrengthChanged() {
    if (hasJustAppeared_) return ShowAtOnce();
    const BigInt power = CurrentPower();
    if (power == power_) return;
    if (!showsRealChange_) {
        showsRealChange_ = true;
        powerBeforeChanges_ = power_;
    }
    countStart_ = shownPower_;
    power_ = power;
    changeElapsed_ = 0;
    ShowChange(power_ - powerBeforeChanges_);
}

void PowerPlate::LateFrame() {
    hasJustAppeared_ = false;
    changeElapsed_ += Time::RealDelta();
    if (shownPower_ != power_) {
        const int thousandths = int(std::min(1.f, changeElapsed_ / CountingSeconds) * 1000);
        shownPower_ = countStart_ + (power_ - countStart_) * thousandths / 1000;
        value_->SetText(FormatString::TextBigNumber(shownPower_));
    }
    if (!showsRealChange_ || changeElapsed_ < ChangeVisibleSeconds) return;
    change_->color.a = 1 - (changeElapsed_ - ChangeVisibleSeconds) / ChangeFadeSeconds;
    if (change_->color.a <= 0) HideChange();
}
