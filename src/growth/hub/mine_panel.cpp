/*
 * Draws the bolt mine and lets the player collect its bolts and raise its level. The amount dug
 * isn't stored but worked out from the stored mine and a time, so it must be counted anew for each
 * drawing. Collect and Upgrade send a request each, Take stores the mine from the answer, and a
 * refresh redraws the screen. An upgrade first runs a collection.
 */
#include "growth/hub/mine_panel.h"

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
#include "growth/hub/robot_texts.h"
#include "session/net/request.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/goods.h"
#include "store/families/robots.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/goods_popup.h"

using namespace DataHandler;
using LocalizationText::GetText;
using RobotRules::MineSeconds;

namespace {

int BoltsAt(DateTime time) {
    const cPlayMine& mine = GetPlayMine();
    // Before the first robot the mine is closed: it counts as empty, and its level isn't looked
    // up.
    return MinePanel::IsOpen() ? RobotRules::BoltsDug(mine, GetMineLevel(mine.lv), time) : 0;
}

std::string RateOf(int level) {
    return FormatString::TextInt(GetMineLevel(level).boltCnt);
}

bool Take(const std::optional<nMineGetReturn>& answer) {
    if (!answer || !answer->playMine || !answer->playCurrency) return false;
    SetMine(answer->playMine->type, *answer->playMine);
    return true;
}

}  // namespace

bool MinePanel::IsOpen() {
    return GetRobotTotalLevel() > 0;
}

bool MinePanel::CanGrow() {
    const int level = GetPlayMine().lv;
    // The robots' total level caps the mine: with a total of 5, a mine at level 4 can grow and one
    // at 5 can't. The next level must also exist in the table.
    return IsOpen() && level < GetRobotTotalLevel() && dungeons.mineLevels.Contains(level + 1);
}

void MinePanel::Bind(Binder& bind) {
    bind.Part("stage/workshop/plate/valueText", waiting_);
    bind.Part("stage/workshop/foot/collect", collect_);
    bind.Part("sheet/robots/mine/nameText", name_);
    bind.Part("sheet/robots/mine/picture", picture_);
    bind.Part("sheet/robots/mine/gauge", filled_);
    bind.Part("sheet/robots/mine/lines", lines_);
    bind.Part("sheet/robots/mine/buttons/upgradeButton", upgrade_);
    OnTap(bind, "CollectBolts", [this] { Collect(); });
    OnTap(bind, "UpgradeMine", [this] { Upgrade(); });
}

void MinePanel::Enter(eMoveType) {
    AddRecord(eCondition::OpenMine, 1);
}

bool MinePanel::IsFull() {
    return IsOpen() && RobotRules::SecondsDug(GetPlayMine(), TimeUtils::Now()) >= MineSeconds;
}

bool MinePanel::Calls() {
    return IsFull() && !AreRobotsComplete();
}

void MinePanel::Draw() {
    const int bolts = BoltsAt(TimeUtils::Now());
    waiting_->SetText(FormatString::TextInt(bolts));
    collect_->Offer();
    if (bolts <= 0) collect_->Refuse(GetText(IsOpen() ? "robot_mine_empty" : "guardian_grow_lock"));
    collect_->SetBadge(Calls());
    // The stage above is drawn for a closed mine too; the sheet below needs the mine's level.
    if (!IsOpen()) return;

    const int level = GetPlayMine().lv, seconds = RobotRules::SecondsDug(GetPlayMine(), TimeUtils::Now());
    const bool isAtMax = !dungeons.mineLevels.Contains(level + 1);
    name_->SetText(FormatString::TextLevelName(level, GetText("robot_mine")));
    filled_->Set(
        float(seconds) / MineSeconds,
        FormatString::TextCountPerBlank(FormatString::TextTime(seconds), FormatString::TextTime(MineSeconds)),
        IsFull());
    if (isAtMax)
        lines_->Clear().Value(GetText("robot_mine_rate"), RateOf(level));
    else
        lines_->Clear().Next(GetText("robot_mine_rate"), RateOf(level), RateOf(level + 1));
    upgrade_->SetVerb(isAtMax ? "all_max" : "robot_mine_upgrade");
    upgrade_->Offer();
    upgrade_->SetBadge(CanGrow());
    // An upgrade is refused for two reasons that need different texts: no higher level exists, or
    // the mine has caught up with the robots and waits for one of them to grow.
    if (!CanGrow()) upgrade_->Refuse(isAtMax ? GetText("all_max") : RobotTexts::NextVersionNeeded());
}

Routine MinePanel::Collect() {
    const nRobotData body{GetNewestRobot()->type, BoltsAt(TimeUtils::Now())};
    // An empty mine sends nothing. Upgrade goes on all the same.
    if (body.cnt <= 0) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::CollectBolts, body);
    // By the server's clock, the mine may have worked a minute longer.
    const int bolts = answer && answer->playMine ? BoltsAt(answer->playMine->getAt) : 0;
    // Take replaces the stored mine, so the bolts for the popup had to be counted before it, while
    // BoltsAt still saw the mine as it was before the collection.
    if (!Take(answer)) co_return;
    GoodsPopup::Open({{GoodsType::Currency, Currency::Bolt, bolts}});
    screen_.Refresh();
}

Routine MinePanel::Upgrade() {
    Request request(screen_);
    // Collecting comes first, so that the bolts dug so far are counted at the old level's rate.
    // Its outcome isn't checked: the upgrade is sent even if nothing was collected.
    co_await Collect();
    const nRobotData body{GetNewestRobot()->type};
    if (!Take(co_await request.Send(Api::UpgradeMine, body))) co_return;
    Bursts::Play(Bursts::Small, *picture_);
    Sounds::PlayInterface(SoundName::ReinforceSuccess);
    screen_.Refresh();
}
