/*
 * Draws the part of the supply screen that deals with the next level. Draw reads PlaySupply and
 * the record of the next level and picks one of three states: top level reached, requirements for
 * the upgrade, or progress of a running one. DrawRequirements and DrawProgress then fill the part
 * that is visible. The pane keeps no state besides its bound parts, so the owner has to call Draw
 * again whenever the supply or the time changes.
 */
#include "growth/supply/supply_upgrade_pane.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/conditions.h"
#include "data/records/currency.h"
#include "data/rules/supply_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "store/families/supply.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(SupplyUpgradePane)

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

namespace {

// The row must have parts named "icon" and "label". Icon and color both follow from met, so they
// can't contradict each other.
void ShowRequirement(Object& row, std::string text, bool met) {
    PartOf<Image>(row, "icon").SetSprite(met ? "ui/check" : "ui/lock");
    auto& label = PartOf<Label>(row, "label");
    label.SetText(std::move(text));
    label.color = met ? TextColors::Plain : TextColors::Worse;
}

// Picks the text by whether hours and minutes are needed: 45 stays 45 minutes, 120 becomes 2
// hours, and 90 becomes 1 hour and 30 minutes. The rest is passed to all three texts, though it
// adds nothing to the first two.
std::string TextDuration(int minutes) {
    const char* key = minutes < 60        ? "supply_minutes"
                      : minutes % 60 == 0 ? "supply_hours"
                                          : "supply_hours_minutes";
    return Text::Format(GetText(key), minutes < 60 ? minutes : minutes / 60, minutes % 60);
}

}  // namespace

void SupplyUpgradePane::Bind(Binder& bind) {
    bind.Part("titleText", title_);
    bind.Part("best", maxLevelNote_);
    bind.Part("needs", requirements_);
    bind.Part("needs/buttons/upgradeButton", upgrade_);
    bind.Part("progress", progress_);
    bind.Part("progress/timeText", remainingTime_);
    bind.Part("progress/gauge", gauge_);
    bind.Part("progress/buttons/shorten", shorten_);
    bind.Part("progress/buttons/finish", finish_);
}

void SupplyUpgradePane::Draw() {
    const dSupply* next = GetNextSupplyLevel();
    const bool upgrading = SupplyRules::IsUpgrading(*PlaySupply);
    // The title names the level that the upgrade leads to, so level 4 shows 5. Without a next
    // level it names the current one.
    title_->SetText(TextNameLevel(PlaySupply->supplyLv + (next ? 1 : 0), GetText("supply_title")));
    title_->color = next ? TextColors::Better : TextColors::Value;
    maxLevelNote_->SetActive(!next);
    requirements_->SetActive(next && !upgrading);
    progress_->SetActive(next && upgrading);
    // Both methods need the record of the next level, which is null at the top.
    if (next) upgrading ? DrawProgress(*next) : DrawRequirements(*next);
}

void SupplyUpgradePane::DrawRequirements(const dSupply& next) {
    const bool cleared = IsStageCleared(next.openStage);
    const int owned = PlaySupply->blueprint;
    ShowRequirement(PartOf(*requirements_, "stage"), TextCondition(eCondition::StageClear, next.openStage),
                    cleared);
    ShowRequirement(PartOf(*requirements_, "blueprints"),
                    TextCountPerBlank(TextInt(owned), TextInt(next.buyingCnt)), owned >= next.buyingCnt);
    PartOf<Label>(PartOf(*requirements_, "time"), "label").SetText(TextDuration(next.upgradeTime));

    upgrade_->SetPrice({GoodsType::Blueprint, 0, next.buyingCnt});
    // Checked after SetPrice, so the missing stage is given as the reason just when the price
    // itself leaves the button usable.
    if (upgrade_->IsInteractable() && !cleared) upgrade_->SetLockReason(TextNeedStageClear(next.openStage));
    upgrade_->SetBadge(CanUpgradeSupply());
}

void SupplyUpgradePane::DrawProgress(const dSupply& next) {
    const DateTime now = TimeUtils::Now();
    // An end time that has already passed counts as zero, not as a negative time.
    const TimeSpan remaining = std::max(PlaySupply->upgradeTime - now, TimeSpan{});
    // The record holds minutes. At least one is assumed, which keeps the division below from
    // dividing by zero.
    const double totalSeconds = 60. * std::max(next.upgradeTime, 1);
    remainingTime_->SetText(TextTimeLeftExact(remaining));
    // With 60 minutes in total and 900 seconds left, the gauge stands at 1 - 900 / 3600 = 0.75. If
    // more time is left than the total, the outer max keeps it at 0.
    gauge_->Set(float(std::max(1 - remaining.TotalSeconds() / totalSeconds, 0.)), {});

    shorten_->SetVerbText(Text::Format(GetText("all_reducemin"), Const->supplyUpgradeAdsTime));
    shorten_->SetPrice(Assets::GetIcon(GoodsType::Ads, 0),
                       TextCountPerBlank(PlaySupply->upgradeAdsCnt, Const->supplyUpgradeAdsCnt));
    if (PlaySupply->upgradeAdsCnt <= 0) shorten_->SetLockReason(GetText("msg_noadscnt"));
    // Uses the same moment as the remaining time above, so price and time match.
    finish_->SetPrice(
        {GoodsType::Currency, Currency::Gems, SupplyRules::FinishPrice(*PlaySupply, *Const, now)});
}
