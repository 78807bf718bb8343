/*
 * Runs the day-by-day challenge page over a fixed number of days, with tabs, a counting task and
 * the chosen day's other tasks. ClaimableOn is the centre: the tabs' badges, the claim-all button,
 * the panel's badge and the day chosen at first entry all rely on it. ShowDay fills tasks_ and
 * builds the list for a day, and Draw then refreshes everything from the shared quest store.
 * Claims write the answer to that store and return the goods listed in the local task rows.
 */
#include "liveops/events/growth_panel.h"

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
#include "ui/kit/ink.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/quest_row.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr int Days = EventRules::ChallengeDays;

// The cap keeps later sign-ins from opening days that have no tab.
int OpenDays() {
    return std::min(quests.eventAttendance->day, Days);
}

bool IsTaken(const dQuest& task) {
    return GetEventQuestPlay(task.id).cond == Goals::Taken;
}

// The goal is tested only for an open day and an untaken task; progress made ahead of time waits
// until its day opens.
bool CanClaim(const dQuest& task) {
    return task.day <= OpenDays() && !IsTaken(task) &&
           MeetsAchievement(nAchievement(task, eContentType::EventQuest), task.day) > 0;
}

// Returns the tasks of a day that pass the test. Day 0 means all days.
template <class Test>
std::vector<int> TasksWhere(int day, const Test& test) {
    std::vector<int> found;
    for (const auto& [id, task] : quests.event)
        if ((day == 0 || task.day == day) && test(task)) found.push_back(id);
    return found;
}

// Returns the tasks of a day that can be claimed. This includes the task that counts the others if these
// claims complete it.
std::vector<int> ClaimableOn(int day) {
    // The counting task is kept out of the search, so it neither counts towards itself nor is
    // added twice.
    const dQuest& total = GetEventQuestOfWholeDay(day);
    std::vector<int> claimable =
        TasksWhere(day, [&](const dQuest& task) { return task.id != total.id && CanClaim(task); });
    // Treats the tasks about to be claimed as done already. With 2 done, 2 claimable and a
    // condValue of 4, the sum is 4 and the counting task joins the same claim. It goes last, after
    // the tasks that complete it.
    const int done = CountEventQuestsDone(day) + int(claimable.size());
    if (day <= OpenDays() && !IsTaken(total) && done >= total.condValue) claimable.push_back(total.id);
    return claimable;
}

// Lists the goods in the order of the ids, with equal goods kept apart. Each id must have a task
// row.
std::vector<nGoods> RewardsOf(const std::vector<int>& tasks) {
    std::vector<nGoods> goods;
    for (const int id : tasks)
        for (const nReward& reward : GetEventQuest(id)->rewards) goods.emplace_back(reward);
    return goods;
}

}  // namespace

void GrowthPanel::Bind(Binder& bind) {
    EventPanel::Bind(bind);
    bind.Part(Path("days"), days_);
    for (int day = 1; day <= Days; ++day) {
        const std::string button = "days/day" + std::to_string(day);
        bind.Part(Path(button + "/prize"), prizes_.emplace_back());
        bind.Part(Path(button + "/done"), done_.emplace_back());
    }
    bind.Part(Path("total"), total_);
    bind.Part(Path("tasks"), list_);
    bind.Part(Path("claimAll"), claimAll_);
    // Draw reads tasks_ through the list's rows, so ShowDay has to replace them before it.
    days_->onChoose = [this](int) {
        ShowDay();
        Draw();
    };
    OnTap(bind, "ClaimAllTasks", [this] { ClaimAll(); });
}

// Tabs count from 0 and days from 1.
int GrowthPanel::Day() const {
    return days_->Chosen() + 1;
}

void GrowthPanel::Enter(eMoveType jump) {
    EventPanel::Enter(jump);
    // Brings the tabs' locks up to date before a day is chosen.
    DrawDays();
    // Chooses a day only on the first entry; later the player's own choice stays.
    if (!chosen_) {
        chosen_ = true;
        int first = OpenDays();
        // Walking down leaves the earliest day with something to claim: with 5 open days and
        // claims on days 2 and 4, first ends as 2 and tab 1 is chosen. If nothing can be claimed,
        // the newest open day stays.
        for (int day = OpenDays(); day > 0; --day)
            if (!ClaimableOn(day).empty()) first = day;
        days_->Choose(first - 1);
    }
    // Needed on later entries too, when no day is chosen above.
    ShowDay();
}

// The counting task has a row of its own and is left out here. Rows find their task through tasks_
// at the time they are drawn, so it must match the count given to the list.
void GrowthPanel::ShowDay() {
    const int total = GetEventQuestOfWholeDay(Day()).id;
    tasks_ = TasksWhere(Day(), [total](const dQuest& task) { return task.id != total; });
    list_->Show<QuestRow>(int(tasks_.size()),
                          [this](QuestRow& row, int n) { ShowTask(row, *GetEventQuest(tasks_[n])); });
}

void GrowthPanel::Draw() {
    DrawDays();
    ShowTask(*total_, GetEventQuestOfWholeDay(Day()));
    list_->Redraw();
    const bool canClaim = !ClaimableOn(Day()).empty();
    claimAll_->Offer();
    claimAll_->SetBadge(canClaim);
    if (!canClaim) claimAll_->Refuse(GetText("quest_none"));
}

void GrowthPanel::DrawDays() {
    for (int day = 1; day <= Days; ++day) {
        const auto index = size_t(day - 1);
        TabButton& button = days_->At(day - 1);
        const bool isUnlocked = day <= OpenDays();
        button.SetLock(isUnlocked ? std::string() : Text::Format(GetText("event_day_locked"), day));
        button.SetBadge(isUnlocked && !ClaimableOn(day).empty());
        button.object->Get<Image>()->color = isUnlocked ? Ink::Plain : Ink::Closed;
        auto& label = PartOf<Label>(*button.object, "label");
        label.SetText(Text::Format(GetText("event_quest_day"), day));
        label.color = isUnlocked ? Ink::Plain : Ink::Faint;
        const nReward& prize = GetEventQuestOfWholeDay(day).rewards.front();
        prizes_[index]->SetSprite(Assets::GetIcon(prize.rewardType, prize.rewardId));
        prizes_[index]->color = isUnlocked ? Ink::Plain : Ink::Closed;
        // Shown once no task of the day is untaken, the counting task included.
        done_[index]->SetActive(TasksWhere(day, [](const dQuest& task) { return !IsTaken(task); }).empty());
    }
}

void GrowthPanel::ShowTask(QuestRow& row, const dQuest& task) {
    const nAchievement goal(task, eContentType::EventQuest);
    auto shown = QuestRow::Quest::Of(goal, task.rewards, IsTaken(task));
    // Shows the tasks done so far, not those that could be claimed. With 2 done, 2 claimable and a
    // condValue of 4, the row says 2 of 4, although ClaimAll would already send this task.
    if (goal.condition == eCondition::EventQuestDayClear) {
        const int done = std::min(CountEventQuestsDone(task.day), task.condValue);
        shown.share = float(done) / float(task.condValue);
        shown.count = FormatString::TextCountPerBlank(done, task.condValue);
        if (CanClaim(task)) shown.state = QuestRow::State::Claimable;
    }
    // Holds the id alone, so the handler stays independent of the row it was made from.
    row.onClaim = [this, id = task.id] { ClaimOne(id); };
    row.Show(shown);
}

void GrowthPanel::ClaimOne(int task) {
    Claim(screen_, Api::ClaimEventQuest, {.sid = task}, [task](const QuestEventReturn& answer) {
        SetEventQuestPlay(*answer.playQuestEvent);
        return RewardsOf({task});
    });
}

void GrowthPanel::ClaimAll() {
    // Captured before sending, because after the answer is stored ClaimableOn would no longer find
    // these tasks.
    const std::vector<int> claimed = ClaimableOn(Day());
    Claim(screen_, Api::ClaimEventQuests, {.sid = claimed}, [claimed](const QuestEventAllReturn& answer) {
        LoadEventQuestPlay(answer.playQuestEvents);
        return RewardsOf(claimed);
    });
}

bool GrowthPanel::Badge() const {
    for (int day = 1; day <= OpenDays(); ++day)
        if (!ClaimableOn(day).empty()) return true;
    return false;
}

// Looks at all days, so the challenge is not over while a locked day still has untaken tasks.
bool GrowthPanel::Over() const {
    return TasksWhere(0, [](const dQuest& task) { return !IsTaken(task); }).empty();
}

std::string GrowthPanel::Progress() const {
    return Text::Format(GetText("event_day_of"), OpenDays(), Days);
}
