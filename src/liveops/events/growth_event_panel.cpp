/*
 * Turns the challenge's tasks and their saved states into day tabs, one counting task and a list
 * of the selected day's other tasks. The helpers at the top read the shared quest store and decide
 * which days are unlocked and what can be claimed, so tabs, badges and claims agree. Entering the
 * page or selecting a tab runs ShowDay, which fills tasks_ and builds the list, while Draw
 * refreshes the rows already there. A claim puts the server's answer into the store and returns
 * goods read from the local task rows.
 */
#include "liveops/events/growth_event_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/quests.h"
#include "data/records/api.h"
#include "data/rules/event_rules.h"
#include "data/rules/goals.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "session/claim.h"
#include "store/families/conditions.h"
#include "store/families/quests.h"
#include "store/rows.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/quest_row.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

// Returns the number of days that have tasks.
int DayCount() {
    // Takes the highest day number among the tasks, capped at ChallengeDays. Without tasks the
    // result is 0, so no day is unlocked and every tab is hidden.
    int count = 0;
    for (const auto& [id, task] : quests.event) count = std::max(count, task.day);
    return std::min(count, EventRules::ChallengeDays);
}

// Signing in more often than there are days unlocks nothing further: 9 sign-ins with 7 days of
// tasks give 7.
int UnlockedDays() {
    return std::min(quests.eventAttendance->day, DayCount());
}

bool IsClaimed(const dQuest& task) {
    return GetEventQuestState(task.id).cond == Goals::Claimed;
}

// A task of a locked day cannot be claimed, even if its goal is already met.
bool CanClaim(const dQuest& task) {
    return task.day <= UnlockedDays() && !IsClaimed(task) &&
           GetTimesMet(nAchievement(task, eContentType::EventQuest), task.day) > 0;
}

// Returns the tasks of a day that pass the test. Day 0 means all days.
template <class Test>
std::vector<int> FindTasks(int day, const Test& test) {
    std::vector<int> found;
    for (const auto& [id, task] : quests.event)
        if ((day == 0 || task.day == day) && test(task)) found.push_back(id);
    return found;
}

// The day's counting task takes the same test as the others, so it is in the result once its own
// goal is met.
std::vector<int> FindClaimableTasks(int day) {
    return FindTasks(day, CanClaim);
}

// Keeps the order of the ids and does not merge equal goods. Each id must belong to an existing
// task, as its row is read without a test.
std::vector<nGoods> RewardsOf(const std::vector<int>& tasks) {
    std::vector<nGoods> goods;
    for (const int id : tasks)
        for (const nReward& reward : GetEventQuest(id)->rewards) goods.emplace_back(reward);
    return goods;
}

}  // namespace

void GrowthEventPanel::Bind(Binder& bind) {
    EventPanel::Bind(bind);
    bind.Part(Path("days"), days_);
    // Day 1 lands at index 0 of both vectors, which is how DrawDays finds them again.
    for (int day = 1; day <= EventRules::ChallengeDays; ++day) {
        const std::string button = "days/day" + std::to_string(day);
        bind.Part(Path(button + "/prize"), prizes_.emplace_back());
        bind.Part(Path(button + "/done"), doneMarks_.emplace_back());
    }
    bind.Part(Path("total"), totalRow_);
    bind.Part(Path("tasks"), list_);
    bind.Part(Path("claimAll"), claimAll_);
    // ShowDay must come first, because Draw redraws the list from tasks_, which would otherwise
    // still hold the previous day's tasks.
    days_->onSelect = [this](int) {
        ShowDay();
        Draw();
    };
    BindTap(bind, "ClaimAllTasks", [this] { ClaimAll(); });
}

int GrowthEventPanel::SelectedDay() const {
    return days_->Selected() + 1;
}

void GrowthEventPanel::Enter(eMoveType jump) {
    EventPanel::Enter(jump);
    ShowDay();
}

// Leaves out the counting task, which has its own row above the list. The row callback looks up
// tasks_ when a row is drawn, so tasks_ and the list's count have to change together.
void GrowthEventPanel::ShowDay() {
    const int totalTaskId = GetEventDayQuest(SelectedDay()).id;
    tasks_ = FindTasks(SelectedDay(), [totalTaskId](const dQuest& task) { return task.id != totalTaskId; });
    list_->Show<QuestRow>(int(tasks_.size()),
                          [this](QuestRow& row, int n) { ShowTask(row, *GetEventQuest(tasks_[n])); });
}

void GrowthEventPanel::Draw() {
    DrawDays();
    ShowTask(*totalRow_, GetEventDayQuest(SelectedDay()));
    list_->Redraw();
    const bool canClaim = !FindClaimableTasks(SelectedDay()).empty();
    claimAll_->SetPrice();
    claimAll_->SetBadge(canClaim);
    if (!canClaim) claimAll_->SetLockReason(GetText("quest_none"));
}

void GrowthEventPanel::DrawDays() {
    for (int day = 1; day <= EventRules::ChallengeDays; ++day) {
        const auto index = size_t(day - 1);
        TabButton& button = days_->At(day - 1);
        // Hides the tabs past the last day with tasks. A shorter challenge thus uses the same
        // layout, whose buttons are all bound.
        button.object->SetActive(day <= DayCount());
        const bool isUnlocked = day <= UnlockedDays();
        button.SetLockReason(isUnlocked ? std::string() : Text::Format(GetText("event_day_locked"), day));
        button.SetBadge(isUnlocked && !FindClaimableTasks(day).empty());
        button.object->Get<Image>()->color = isUnlocked ? TextColors::Plain : TextColors::LockedPicture;
        auto& label = PartOf<Label>(*button.object, "label");
        label.SetText(Text::Format(GetText("event_quest_day"), day));
        label.color = isUnlocked ? TextColors::Plain : TextColors::Faint;
        // A counting task without rewards gives null here, and the prize picture is hidden.
        const nReward* prize = RowAt(GetEventDayQuest(day).rewards, 0);
        prizes_[index]->object->SetActive(prize != nullptr);
        if (prize) prizes_[index]->SetSprite(Assets::GetIcon(prize->rewardType, prize->rewardId));
        prizes_[index]->color = isUnlocked ? TextColors::Plain : TextColors::LockedPicture;
        // The mark needs every task of the day claimed, the counting one included. Tasks that are
        // merely complete do not suffice.
        doneMarks_[index]->SetActive(
            FindTasks(day, [](const dQuest& task) { return !IsClaimed(task); }).empty());
    }
}

void GrowthEventPanel::ShowTask(QuestRow& row, const dQuest& task) {
    const nAchievement goal(task, eContentType::EventQuest);
    auto content = QuestRow::Quest::Of(goal, task.rewards, IsClaimed(task));
    // The counting task gets its progress from the number of claimed tasks instead of the goal.
    // With 3 claimed and a condValue of 4 it reads 3 of 4 and the fraction is 0.75; the cap keeps
    // it at 1 or less.
    if (goal.condition == eCondition::EventQuestDayClear) {
        const int done = std::min(CountClaimedEventQuests(task.day), task.condValue);
        content.reachedFraction = float(done) / float(task.condValue);
        content.progressText = FormatString::TextCountPerBlank(done, task.condValue);
        if (CanClaim(task)) content.state = QuestRow::State::Claimable;
    }
    // Keeps only the id, so the handler does not hold on to the task's row.
    row.onClaim = [this, id = task.id] { ClaimOne(id); };
    row.Show(content);
}

void GrowthEventPanel::ClaimOne(int taskId) {
    Claim(screen_, Api::ClaimEventQuest, {.sid = taskId}, [taskId](const QuestEventReturn& answer) {
        // An answer without a state changes nothing and reports no goods.
        if (!answer.playQuestEvent) return std::vector<nGoods>();
        SetEventQuestState(*answer.playQuestEvent);
        return RewardsOf({taskId});
    });
}

void GrowthEventPanel::ClaimAll() {
    // The ids are fixed before sending. Once the answer is stored these tasks no longer count as
    // claimable, so a new search could not tell which rewards to show.
    const std::vector<int> claimed = FindClaimableTasks(SelectedDay());
    Claim(screen_, Api::ClaimEventQuests, {.sid = claimed}, [claimed](const QuestEventAllReturn& answer) {
        if (answer.playQuestEvents.empty()) return std::vector<nGoods>();
        SetEventQuestStates(answer.playQuestEvents);
        return RewardsOf(claimed);
    });
}

bool GrowthEventPanel::HasBadge() const {
    for (int day = 1; day <= UnlockedDays(); ++day)
        if (!FindClaimableTasks(day).empty()) return true;
    return false;
}

// Day 0 searches all days, locked ones too, so the event goes on until the last task is claimed.
bool GrowthEventPanel::IsOver() const {
    return FindTasks(0, [](const dQuest& task) { return !IsClaimed(task); }).empty();
}

std::string GrowthEventPanel::ProgressText() const {
    return Text::Format(GetText("event_day_of"), UnlockedDays(), DayCount());
}
