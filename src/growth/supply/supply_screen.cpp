/*
 * Turns taps on the supply screen into requests and draws the result from PlaySupply, the supply
 * state in the store. Collecting, upgrading, finishing and shortening go through SendRequest,
 * which ends in Refresh, while opening a crate leads to another screen. EverySecond finishes a due
 * upgrade and keeps the countdown moving. Draw notices a risen level by comparing it with
 * shownLevel_, SendRequest notices new crates by comparing the count before and after, and both
 * then call Celebrate.
 */
#include "growth/supply/supply_screen.h"

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/armor.h"
#include "data/records/armor.h"
#include "data/records/common_records.h"
#include "data/rules/supply_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "growth/supply/supply_odds.h"
#include "growth/supply/supply_upgrade_pane.h"
#include "session/net/request.h"
#include "session/services/rewarded_ad.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/supply.h"
#include "ui/kit/effects/bursts.h"
#include "ui/plan/cost_button.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(SupplyScreen)

using namespace DataHandler;
using LocalizationText::GetText;

void SupplyScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("stage/top/label", level_);
    bind.Part("stage/showpiece/icon", crate_);
    bind.Part("stage/plate/valueText", nextCrateTime_);
    bind.Part("stage/foot/collect", collect_);
    bind.Part("stage/foot/open", open_);
    bind.Part("sheet/odds", odds_);
    bind.Part("sheet/upgrade", upgrade_);
    BindTap(bind, "Collect", [this] { SendRequest(Api::CollectSupply); });
    BindTap(bind, "Upgrade", [this] { SendRequest(Api::UpgradeSupply); });
    BindTap(bind, "Finish", [this] { SendRequest(Api::CompleteSupplyUpgrade); });
    BindTap(bind, "Shorten", [this] { ShortenUpgradeForAd(); });
    bind.On("OpenCrate", this, &SupplyScreen::OpenCrate);
}

bool SupplyScreen::HasBadge() const {
    return GetWaitingCrates() > 0 || CanUpgradeSupply();
}

// Minutes aren't split into hours: 3700 seconds are 61 minutes and 40 seconds. Zero seconds give a
// dash instead of a time.
std::string SupplyScreen::Caption() const {
    const int seconds = GetSecondsToNextCrate();
    if (seconds == 0) return "-";
    return FormatString::TextTwoDigits(seconds / 60) + ":" + FormatString::TextTwoDigits(seconds % 60);
}

// The upgrade is finished even while the screen isn't present; just the redraw depends on that.
void SupplyScreen::EverySecond() {
    FinishSupplyUpgradeIfDue();
    if (IsPresent()) Refresh();
}

void SupplyScreen::Opened(const ScreenArguments& arguments) {
    AddRecord(eCondition::OpenSupply, 1);
    FinishSupplyUpgradeIfDue();
    // Must precede the opening by the base class. A Draw during the opening then compares the
    // level with itself and doesn't celebrate a rise from before the visit.
    shownLevel_ = PlaySupply->supplyLv;
    PlanScreen::Opened(arguments);
}

void SupplyScreen::Draw() {
    const int level = PlaySupply->supplyLv, waiting = GetWaitingCrates();
    const bool hasRisen = shownLevel_ < level;
    shownLevel_ = level;
    if (hasRisen) Celebrate(SoundName::ReinforceSuccess);
    level_->SetText(FormatString::TextNameLevel(level, GetText("supply_title")));
    nextCrateTime_->SetText(Caption());

    collect_->SetPrice(nullptr, FormatString::TextCountPerBlank(waiting, Const->supplyMaxCharge),
                       waiting > 0 ? "" : GetText("supply_none_waiting"));
    collect_->SetBadge(waiting > 0);
    open_->SetPrice();
    // The offer screen supplies the reason itself, so the button and that screen follow the same
    // rule.
    open_->SetLockReason(Screens::Find("SupplyOffer")->LockReason({}));

    odds_->Draw();
    upgrade_->Draw();
}

void SupplyScreen::Celebrate(SoundName sound) {
    Sounds::PlayInterface(SoundName::None, sound);
    Bursts::Play(sound == SoundName::GetGoods ? Bursts::Rising : Bursts::Large, *crate_);
    // Ends a bounce that is still running, so that two tweens don't set the scale of the crate at
    // once.
    Tween::KillAll(crate_);
    Tween::Scale(crate_, {1, 1}, 0.4f).StartFrom(1.2f).SetEase(Ease::OutBounce).UseRealTime();
}

// Sends one of the requests without arguments. When Send returns, the supply in the answer is already in the
// store.
Routine SupplyScreen::SendRequest(Endpoint<nIdCnt, nSupplyResult> endpoint) {
    const int cratesBefore = PlaySupply->supply;
    Request request(*this);
    const auto answer = co_await request.Send(endpoint, nIdCnt{});
    // The answer says that there is no higher level, so both levels in the store move to the top.
    // The number of level records serves as the top level, which requires numbering from 1 without
    // gaps: 10 records give level 10.
    if (!answer && request.Error().code == eErrorCode::SUPPLY_MAX_LV)
        PlaySupply->supplyLv = PlaySupply->upgradeLv = int(supply.levels.size());
    if (PlaySupply->supply > cratesBefore) Celebrate(SoundName::GetGoods);
    Refresh();
}

Routine SupplyScreen::ShortenUpgradeForAd() {
    const AdResult ad = co_await RewardedAd::Watch(AdPlacement::Supply);
    // The upgrade can end or another request can start while the ad runs, so both are checked
    // after the wait, not before it.
    if (ad == AdResult::Watched && SupplyRules::IsUpgrading(*PlaySupply) && !IsBusy())
        SendRequest(Api::ShortenSupplyUpgrade);
}

void SupplyScreen::OpenCrate() {
    if (!IsBusy()) Screens::Open("SupplyOffer");
}
