/*
 * Shows the bolt mine, whose yield is worked out from the stored mine state and the current time
 * instead of being counted up. Drawing and collecting both take their number from BoltsAt, and the
 * answers to both requests go through HandleAnswer, which replaces the stored mine. An upgrade
 * collects first and then sends its own request. After a success the screen refreshes, so that the
 * labels, the gauge and the locks are derived again from the new state.
 */
#include "growth/growth_tabs/mine_panel.h"

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/robots.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "data/rules/robot_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "growth/growth_tabs/robot_texts.h"
#include "session/net/request.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/goods.h"
#include "store/families/robots.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/goods_popup.h"

using namespace DataHandler;
using LocalizationText::GetText;
using RobotRules::MineSeconds;

namespace {

// Looks up the mine's level only once the mine is open, so a closed mine gives 0 without needing a
// row for its level.
int BoltsAt(DateTime time) {
    const cPlayMine& mine = GetMineState();
    return MinePanel::IsOpen() ? RobotRules::MinedBolts(mine, GetMineLevel(mine.lv), time) : 0;
}

std::string BoltsPerMinuteText(int level) {
    return FormatString::TextInt(GetMineLevel(level).boltCnt);
}

// An answer counts only if it holds both the mine and the currency. Otherwise the stored mine
// stays as it was and the caller stops.
bool HandleAnswer(const std::optional<nMineGetReturn>& answer) {
    if (!answer || !answer->playMine || !answer->playCurrency) return false;
    SetMineState(*answer->playMine);
    return true;
}

}  // namespace

bool MinePanel::IsOpen() {
    return GetRobotTotalLevel() > 0;
}

// With a total robot level of 4, a mine at level 3 can go to 4 and then has to wait for the next
// version. The level after the current one must also have a row.
bool MinePanel::CanUpgrade() {
    const int level = GetMineState().lv;
    return IsOpen() && level < GetRobotTotalLevel() && dungeons.mineLevels.Contains(level + 1);
}

void MinePanel::Bind(Binder& bind) {
    bind.Part("stage/workshop/plate/valueText", minedBolts_);
    bind.Part("stage/workshop/foot/collect", collect_);
    bind.Part("sheet/robots/mine/nameText", name_);
    bind.Part("sheet/robots/mine/picture", picture_);
    bind.Part("sheet/robots/mine/gauge", fillGauge_);
    bind.Part("sheet/robots/mine/lines", lines_);
    bind.Part("sheet/robots/mine/buttons/upgradeButton", upgrade_);
    BindTap(bind, "CollectBolts", [this] { Collect(); });
    BindTap(bind, "UpgradeMine", [this] { Upgrade(); });
}

void MinePanel::Enter(eMoveType) {
    AddRecord(eCondition::OpenMine, 1);
}

bool MinePanel::IsFull() {
    return IsOpen() && RobotRules::MinedSeconds(GetMineState(), TimeUtils::Now()) >= MineSeconds;
}

void MinePanel::Draw() {
    const int bolts = BoltsAt(TimeUtils::Now());
    minedBolts_->SetText(FormatString::TextInt(bolts));
    collect_->SetPrice();
    if (bolts <= 0) collect_->SetLockReason(GetText(IsOpen() ? "robot_mine_empty" : "guardian_grow_lock"));
    // A closed mine has no level to show, so only the count and the collect button above are
    // drawn.
    if (!IsOpen()) return;

    const int level = GetMineState().lv, seconds = RobotRules::MinedSeconds(GetMineState(), TimeUtils::Now());
    const bool isAtMax = !dungeons.mineLevels.Contains(level + 1);
    name_->SetText(FormatString::TextLevelName(level, GetText("robot_mine")));
    fillGauge_->Set(
        float(seconds) / MineSeconds,
        FormatString::TextCountPerBlank(FormatString::TextTime(seconds), FormatString::TextTime(MineSeconds)),
        IsFull());
    // The rate of the next level is read only if that level has a row.
    if (isAtMax)
        lines_->Clear().AddValue(GetText("robot_mine_rate"), BoltsPerMinuteText(level));
    else
        lines_->Clear().AddPreview(GetText("robot_mine_rate"), BoltsPerMinuteText(level),
                                   BoltsPerMinuteText(level + 1));
    upgrade_->SetVerb(isAtMax ? "all_max" : "robot_mine_upgrade");
    upgrade_->SetPrice();
    // An open mine is locked here either because no further level exists or because the robots'
    // total level is too low.
    if (!CanUpgrade())
        upgrade_->SetLockReason(isAtMax ? GetText("all_max") : RobotTexts::NextVersionNeeded());
}

Routine MinePanel::Collect() {
    const nRobotData body{GetNewestRobot()->type, BoltsAt(TimeUtils::Now())};
    if (body.cnt <= 0) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::CollectBolts, body);
    // Counts again for the moment when the server emptied the mine, which may be in the next minute.
    const int bolts = answer && answer->playMine ? BoltsAt(answer->playMine->getAt) : 0;
    // Must come after the count above, because BoltsAt reads the stored mine, which this replaces
    // with the emptied one.
    if (!HandleAnswer(answer)) co_return;
    GoodsPopup::Open({{GoodsType::Currency, Currency::Bolt, bolts}});
    screen_.Refresh();
}

// Collect reports no result, so the upgrade is requested even if there was nothing to collect.
Routine MinePanel::Upgrade() {
    Request request(screen_);
    co_await Collect();  // Shows the mined bolts, which the upgrade would otherwise add unseen.
    const nRobotData body{GetNewestRobot()->type};
    if (!HandleAnswer(co_await request.Send(Api::UpgradeMine, body))) co_return;
    Bursts::Play(Bursts::Small, *picture_);
    Sounds::PlayInterface(SoundName::ReinforceSuccess);
    screen_.Refresh();
}
