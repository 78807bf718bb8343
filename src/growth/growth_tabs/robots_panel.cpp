/*
 * Shows one robot at a time, chosen by shownKind_, with its progress, its abilities and either its
 * lab levels or the bolt mine. Entering the tab, picking a robot and enhancing one can each change
 * shownKind_, and Draw derives the rest from it and the stored robots. The trial numbers its
 * levels through the robots in order, so the helpers convert between a robot's own versions and
 * levels of the whole trial. The lab list calls back into this panel for lock reasons and to ask
 * whether a trial may be entered.
 */
#include "growth/growth_tabs/robots_panel.h"

#include <algorithm>

#include "assets/looks/avatar.h"
#include "assets/sounds.h"
#include "battle/spawn/dungeon_waves.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/robots.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "data/records/move_type.h"
#include "data/rules/robot_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "growth/growth_tabs/robot_texts.h"
#include "session/net/request.h"
#include "store/families/conditions.h"
#include "store/families/dungeons.h"
#include "store/families/goods.h"
#include "store/families/robots.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/set_picker.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/plan_screen.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

// Returns a copy, so a robot without a stored state can still be drawn: it gets its kind, and its
// other fields keep their defaults.
cPlayRobot RobotOf(int kind) {
    const cPlayRobot* robot = GetRobotState(kind);
    return robot ? *robot : cPlayRobot{.type = kind};
}

// Gives null if the kind has no row or the robot's version isn't found in it. Callers must check
// before they read the row.
const dSysRobotLevels* VersionRowOf(const cPlayRobot& robot) {
    const dSysRobot* row = robots.rows.Find(robot.type);
    return row ? RobotRules::FindLevel(*row, robot.lv) : nullptr;
}

bool HasRoomForBolts(const cPlayRobot& robot) {
    return VersionRowOf(robot) && robot.exp < VersionRowOf(robot)->maxExp;
}

// HasRoomForBolts comes first because it also proves that the version has a row, which the price
// is read from.
bool CanEnhance(const cPlayRobot& robot) {
    return HasRoomForBolts(robot) && Goods->bolt >= VersionRowOf(robot)->buyingCnt;
}

// Returns the robot as it is if the player can't pay.
cPlayRobot Enhanced(const cPlayRobot& robot) {
    // The row can be dereferenced because CanEnhance is false without one. A robot whose progress
    // is full also comes back unchanged.
    return CanEnhance(robot) ? RobotRules::Enhanced(robot, *VersionRowOf(robot)) : robot;
}

int VersionCount(int kind) {
    const dSysRobot* row = robots.rows.Find(kind);
    return row ? int(row->levels.size()) : 0;
}

// Adds up the versions of the kinds from 1 to the one before. If kinds 1 and 2 have 5 and 7
// versions, kind 3 starts after 12 trial levels, and kind 1 starts after 0.
int VersionCountBefore(int kind) {
    int versions = 0;
    for (int earlier = 1; earlier < kind; ++earlier) versions += VersionCount(earlier);
    return versions;
}

}  // namespace

// The callbacks keep a pointer to this panel, so it must stay at its address for as long as the
// list can call them.
RobotsPanel::RobotsPanel(PlanScreen& screen) : TabPanel(screen), mine_(screen) {
    lab_.lockReason = [this](int level) { return LockReason(level); };
    lab_.canEnter = [this] { return !IsBusy(); };
}

void RobotsPanel::Bind(Binder& bind) {
    bind.Part("stage/workshop/kinds", robotPicker_);
    bind.Part("stage/workshop/robot", figure_);
    bind.Part("sheet/robots/views", views_);
    bind.Part("sheet/robots/views/tabLab/label", labName_);
    bind.Part("sheet/robots/detail", detail_);
    bind.Part("sheet/robots/detail/progress", progress_);
    bind.Part("sheet/robots/detail/preview", enhancePreview_);
    bind.Part("sheet/robots/detail/buttons/enhance", enhance_);
    lab_.Bind(bind, "sheet/robots/lab");
    mine_.Bind(bind);
    BindTap(bind, "EnhanceRobot", [this] { Enhance(); });
    // The callbacks below are stored in these two widgets, so there is nothing to set if either is
    // null.
    if (!robotPicker_ || !views_) return;
    // The picker counts from 0 and robot kinds from 1, so its entry 0 is kind 1. Draw subtracts
    // the 1 again.
    robotPicker_->getName = [](int n) { return RobotTexts::Name(n + 1); };
    robotPicker_->onSelect = [this](int n) {
        shownKind_ = n + 1;
        Draw();
    };
    views_->onSelect = [this](int view) {
        if (view == Mine) mine_.Enter(eMoveType::None);
    };
}

// Shows the robot of the next trial or, if that is locked, the newest one. Beside it is the lab or the mine,
// whichever was shown last, unless the jump selects one.
void RobotsPanel::Enter(eMoveType jump) {
    // The newest robot is the fallback, which ShowTrialRobot replaces only if the next trial is
    // unlocked.
    shownKind_ = GetNewestRobot()->type;
    ShowTrialRobot();
    lab_.Show(LabLevels());
    DrawMine();
    // Must be read before the jump selects a view, since the check below needs to know whether the
    // mine was already showing.
    const int lastView = views_->Selected();
    if (jump == eMoveType::Robot) views_->Select(Lab);
    if (jump == eMoveType::Mine) views_->Select(Mine);
    // If the jump switches from the lab to the mine, Select has already called Enter.
    if (lastView == Mine && views_->Selected() == Mine) mine_.Enter(jump);
    AddRecord(eCondition::OpenRobot, 1);
}

void RobotsPanel::ShowTrialRobot() {
    if (const auto trial = GetNextRobotDungeonLevel(); trial.isUnlocked) shownKind_ = trial.robot;
}

// Without a newest robot, only the mine can give the badge.
bool RobotsPanel::HasBadge() const {
    const cPlayRobot* newest = GetNewestRobot();
    return (newest && CanEnhance(*newest)) || mine_.HasBadge();
}

void RobotsPanel::Draw() {
    const cPlayRobot robot = RobotOf(shownKind_);
    robotPicker_->Show(robots.rows.Size(), shownKind_ - 1);
    figure_->ShowFigure(Figures::Robot(shownKind_, robot.lv));
    figure_->color = robot.have ? TextColors::Plain : TextColors::Silhouette;
    labName_->SetText(RobotTexts::LabName(shownKind_));
    lab_.Draw(LabLevels());
    DrawProgress(robot);
    DrawAbilities(robot);
    DrawMine();
}

void RobotsPanel::DrawMine() {
    TabButton& tab = views_->At(Mine);
    tab.SetLockReason(MinePanel::IsOpen() ? std::string() : GetText("guardian_grow_lock"));
    tab.SetBadge(mine_.HasBadge());
    mine_.Draw();
}

// If kind 1 has 5 versions and the next trial level is 7, kind 2 gets 5 levels before it, and the
// list marks its row 2 as the next one.
TrialList::Levels RobotsPanel::LabLevels() const {
    const auto trial = GetNextRobotDungeonLevel();
    return {VersionCountBefore(shownKind_), VersionCount(shownKind_), trial.level, trial.isUnlocked};
}

// The next level of the trial waits for the newest robot's progress, and later ones wait for the
// version before them. If kind 1 has 5 versions, level 3 of kind 2 names version 2 of kind 2,
// while level 1 of kind 2 names version 5 of kind 1.
std::string RobotsPanel::LockReason(int level) const {
    const int trialLevel = VersionCountBefore(shownKind_) + level;
    if (trialLevel == GetNextRobotDungeonLevel().level)
        return Text::Format(GetText("robot_progress_needed"), RobotTexts::Name(GetNewestRobot()->type));
    return level > 1 ? RobotTexts::VersionNeeded(shownKind_, level - 1)
                     : RobotTexts::VersionNeeded(shownKind_ - 1, VersionCount(shownKind_ - 1));
}

void RobotsPanel::DrawProgress(const cPlayRobot& robot) {
    const dSysRobotLevels* version = VersionRowOf(robot);
    // At least 1, because both the fraction and the percentage divide by it.
    const int maxExp = version ? std::max(version->maxExp, 1) : 1;
    const auto fraction = [maxExp](int exp) { return float(exp) / float(maxExp); };
    const auto trial = GetNextRobotDungeonLevel();
    const bool awaitsTrial = robot.have && trial.isUnlocked && robot.type == GetNewestRobot()->type;
    // The percentage is rounded down: 7 of 30 gives 700 / 30, shown as 23%.
    progress_->Set(fraction(robot.exp), std::to_string(100 * robot.exp / maxExp) + "%", awaitsTrial);
    // The preview shows the progress after one more payment, or 0 if the robot is full or the
    // player can't pay.
    enhancePreview_->Set(CanEnhance(robot) ? fraction(Enhanced(robot).exp) : 0, false);

    enhance_->object->SetActive(HasRoomForBolts(robot));
    if (version) enhance_->SetPrice({GoodsType::Currency, Currency::Bolt, version->buyingCnt});
}

void RobotsPanel::DrawAbilities(const cPlayRobot& robot) {
    InfoLines& lines = detail_->Show(RobotTexts::Name(robot.type), FormatString::TextVersion(robot.lv));
    // Both lists are read by the same index. If the robot can't be enhanced, Enhanced returns it
    // unchanged and the two are computed from the same state.
    const auto current = GetRobotAbilities(robot), next = GetRobotAbilities(Enhanced(robot));
    for (size_t n = 0; n < current.size(); ++n)
        if (current[n].abilityType != eEffectType::None)
            lines.AddEffect(current[n].abilityType, current[n].abilityValue, next[n].abilityValue);
    // The suggested power appears only for the robot of an unlocked trial. Otherwise, a robot that
    // the player lacks names the one before it, which kind 1 doesn't have.
    if (const auto trial = GetNextRobotDungeonLevel(); trial.isUnlocked && trial.robot == robot.type)
        lines.AddSuggestedPower(SuggestedPower(eBattleType::RobotDungeon, trial.level));
    else if (!robot.have && robot.type > 1)
        lines.AddText(Text::Format(GetText("robot_cond"), RobotTexts::Name(robot.type - 1)),
                      TextColors::Faint);
}

Routine RobotsPanel::Enhance() {
    Request request(screen_);
    const auto answer = co_await request.Send(Api::EnhanceRobot, nRobotData{shownKind_});
    if (!answer || !answer->playRobot || !answer->playCurrency) co_return;
    SetRobotState(*answer->playRobot);
    // Runs after the new state is stored, since the enhancement may have unlocked a trial, whose
    // robot is then the one to show.
    ShowTrialRobot();
    AddRecord(eCondition::EnhanceRobot, 1);
    Bursts::Play(Bursts::Rising, *figure_->object);
    figure_->Play(Avatar::Gesture::Hop);
    Sounds::PlayInterface(SoundName::ReinforceSuccess);
    screen_.Refresh();
}
