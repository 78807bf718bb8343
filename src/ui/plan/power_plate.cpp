/*
 * Writes the battle power into a label. Shown draws it and listens for strength changes, each of
 * which draws it again until Hidden stops the listener.
 */
#include "ui/plan/power_plate.h"

#include "core/format_string.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/derived/stat_totals.h"

REGISTER_COMPONENT(PowerPlate)

void PowerPlate::Bind(Binder& bind) {
    bind.Part("valueText", value_);
}

void PowerPlate::Shown() {
    strengthListener_ =
        Changes::Listen(Change::Strength, [this](int) { PreviewTotals(StatTotals::Instance); });
    // Draws the current value at once, without waiting for a change.
    PreviewTotals(StatTotals::Instance);
}

void PowerPlate::PreviewTotals(const StatTotals& totals) {
    value_->SetText(FormatString::TextBigNumber(totals.BattlePower()));
}
