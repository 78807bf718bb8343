/*
 * Presents the supply upgrade as a title plus at most one of two sections, or a note when no
 * further level exists. Draw decides which applies from the next level's record and from whether
 * an upgrade is running, and hands the record to DrawNeeds or DrawProgress. Supply, stage and time
 * are read afresh on every Draw and nothing is cached, so the pane is right as of its last Draw
 * and the countdown needs repeated calls.
 */
#include "growth/supply/upgrade_pane.h"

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
#include "ui/kit/ink.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(UpgradePane)

using namespace DataHandler;
using namespace FormatString;
using LocalizationText::GetText;

namespace {

// Fills one line of the list of needs. The text is taken by value and moved into the label, so
// callers can pass a temporary without a further copy.
void ShowNeed(Object& row, std::string text, bool met) {
    PartOf<Image>(row, "icon").SetSprite(met ? "ui/check" : "ui/lock");
    auto& label = PartOf<Label>(row, "label");
    label.SetText(std::move(text));
    label.color = met ? Ink::Plain : Ink::Worse;
}

// Takes minutes. Below 60 the first number is the minutes themselves, from 60 on it is the full
// hours: 59 gives 59, 60 gives 1 hour, and 150 gives 2 hours and 30 minutes.
std::string TextDuration(int minutes) {
    const char* key = minutes < 60        ? "supply_minutes"
                      : minutes % 60 == 0 ? "supply_hours"
                                          : "supply_hours_minutes";
    return Text::Format(GetText(key), minutes < 60 ? minutes : minutes / 60, minutes % 60);
}

}  // namespace

void UpgradePane::Bind(Binder& bind) {
    bind.Part("titleText", title_);
    bind.Part("best", best_);
    bind.Part("needs", needs_);
    bind.Part("needs/buttons/upgradeButton", upgrade_);
    bind.Part("progress", progress_);
    bind.Part("progress/timeText", timeLeft_);
    bind.Part("progress/gauge", gauge_);
    bind.Part("progress/buttons/shorten", shorten_);
    bind.Part("progress/buttons/finish", finish_);
}

void UpgradePane::Draw() {
    const dSupply* next = GetNextSupplyLevel();
    const bool upgrading = SupplyRules::IsUpgrading(*PlaySupply);
    // One is added just while a next level exists; otherwise the title would announce a level
    // without a record.
    title_->SetText(TextNameLevel(PlaySupply->supplyLv + (next ? 1 : 0), GetText("supply_title")));
    title_->color = next ? Ink::Better : Ink::Value;
    best_->SetActive(!next);
    // The two conditions exclude each other, and both are false without a next level, when the
    // note above takes their place.
    needs_->SetActive(next && !upgrading);
    progress_->SetActive(next && upgrading);
    if (next) upgrading ? DrawProgress(*next) : DrawNeeds(*next);
}

void UpgradePane::DrawNeeds(const dSupply& next) {
    const bool cleared = IsStageCleared(next.openStage);
    const int owned = PlaySupply->blueprint;
    ShowNeed(PartOf(*needs_, "stage"), TextCondition(eCondition::StageClear, next.openStage), cleared);
    ShowNeed(PartOf(*needs_, "blueprints"), TextCountPerBlank(TextInt(owned), TextInt(next.buyingCnt)),
             owned >= next.buyingCnt);
    PartOf<Label>(PartOf(*needs_, "time"), "label").SetText(TextDuration(next.upgradeTime));

    upgrade_->Offer({GoodsType::Blueprint, 0, next.buyingCnt});
    // Offer has to run first, because Possible is asked about the price just offered. A button
    // that is already impossible isn't refused a second time for the stage.
    if (upgrade_->Possible() && !cleared) upgrade_->Refuse(TextNeedStageClear(next.openStage));
    upgrade_->SetBadge(CanUpgradeSupply());
}

void UpgradePane::DrawProgress(const dSupply& next) {
    const DateTime now = TimeUtils::Now();
    // Stops at zero once the end has passed, so neither the text nor the gauge sees a negative
    // time.
    const TimeSpan remaining = std::max(PlaySupply->upgradeTime - now, TimeSpan{});
    // Converts minutes to seconds; a record with 0 minutes counts as 1, since the total is a
    // divisor.
    const double totalSeconds = 60. * std::max(next.upgradeTime, 1);
    timeLeft_->SetText(TextTimeLeftExact(remaining));
    // The share that has elapsed: 30 minutes in total are 1800 seconds, and with 1350 left the
    // gauge shows 0.25. A remaining time above the total would give a negative share and is cut to
    // 0.
    gauge_->Set(float(std::max(1 - remaining.TotalSeconds() / totalSeconds, 0.)), {});

    shorten_->SetVerbText(Text::Format(GetText("all_reducemin"), Const->supplyUpgradeAdsTime));
    shorten_->Offer(Assets::GetIcon(GoodsType::Ads, 0),
                    TextCountPerBlank(PlaySupply->upgradeAdsCnt, Const->supplyUpgradeAdsCnt));
    // The count is what is left, not what was used, so the button is refused at zero.
    if (PlaySupply->upgradeAdsCnt <= 0) shorten_->Refuse(GetText("msg_noadscnt"));
    finish_->Offer({GoodsType::Currency, Currency::Gems, SupplyRules::FinishPrice(*PlaySupply, *Const, now)});
}
