#include "tools/drive/player/sensible_player.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/format_string.h"
#include "store/derived/stat_totals.h"
#include "store/families/arcade.h"
#include "store/families/arena.h"
#include "store/families/night.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "store/families/tower.h"
#include "tools/drive/player/habits.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

using DataHandler::PlayData;
using Mood = Diary::Mood;

namespace {

constexpr float LookInterval = 1;  // Seconds between two looks at the main layer.
// Seconds after a defeat until the player tries the next stage: fewer when he has grown clearly stronger.
constexpr float RetryDelay = 40, HopelessRetryDelay = 180;
constexpr double ClearlyStronger = 1.03;  // Times the power at the last defeat.
// Seconds. The shortest pause between visits grows by a second with every 15 that he plays, up to one of
// these.
constexpr double MaxPauseWhileWinning = 720, MaxPauseAfterDefeat = 120;
constexpr double LongAgo = -1e9;     // A second.
constexpr float MenuInterval = 120;  // Seconds between two looks into the menu.
constexpr int FarBack = 2;           // Stages behind the last one that was won.
constexpr int MaxIdleVisits = 3;     // After this many in a row, the diary complains about the dot.

std::string Power() {
    return FormatString::TextBigNumber(StatTotals::Instance.BattlePower());
}

// The numbers that show a player's progress. The diary tells those that an activity has changed.
struct Score {
    const char* name;
    std::string (*current)();
};
constexpr Score Scores[] = {
    {"power", Power},
    {"floor", [] { return StageName(DataHandler::tower.state->clearFloor); }},
    {"score", [] { return FormatString::TextBigNumber(DataHandler::arcade.state->seasonPoint); }},
    {"duels",
     [] {
         return fmt::format("{} of {} won", DataHandler::arena.state->totalClear,
                            DataHandler::arena.state->totalTry);
     }},
    {"kills in a night", [] { return std::to_string(DataHandler::night.state.bestKillCnt); }},
    {"arena points", [] { return std::to_string(DataHandler::arena.state->point); }},
};

std::vector<std::string> CurrentScores() {
    std::vector<std::string> scores;
    for (const Score& score : Scores) scores.push_back(score.current());
    return scores;
}

std::string DescribeChanges(const std::vector<std::string>& before) {
    std::string changed;
    for (size_t n = 0; n < before.size(); ++n)
        if (const std::string current = Scores[n].current(); current != before[n])
            changed += fmt::format("{} {} {}", changed.empty() ? ":" : ",", Scores[n].name, current);
    return changed;
}

}  // namespace

SensiblePlayer::SensiblePlayer(std::ostream& out) : VirtualPlayer(out), memories_(AllHabits().size()) {}

void SensiblePlayer::LookAround() {
    hands_.Wait(LookInterval);
    // A battle may begin late, when he has already turned away from it.
    if (Router::currentBattle() != eBattleType::Stage) return TapBattleButtons();
    if (Screens::IsOpen("Defeat")) return;
    const Diary::Defeat& defeat = diary_.LastDefeat();
    if (const std::string news = Hands::TextAt("unlockSheet/banner/title"); !news.empty()) {
        diary_.Write(Mood::Sight, "is told: " + news);
        hands_.Wait(2);
        if (!hands_.Tap("unlockSheet/banner/go") || Views::TopCode() == 0)
            diary_.Write(Mood::Trouble, "is led nowhere by " + news);
        hands_.ReturnToGame();
        // He soon looks in everywhere, because some of it may have just opened.
        for (size_t n = 0; n < memories_.size(); ++n)
            if (AllHabits()[n].unasked) memories_[n].lastVisit = LongAgo;
    }
    if (const int view = Views::TopCode(); view > Views::CoveredCode) {
        diary_.Write(Mood::Plain, fmt::format("finds view {} in his way", view));
        hands_.ReturnToGame();
    }
    if (Hands::Sees("missions/bar/step/done")) {
        const std::string step = Hands::TextAt("missions/bar/step/goal");
        activity_ = "follows the guide";
        if (hands_.Tap("missions/bar")) diary_.Write(Mood::Good, "claims the reward for: " + step);
        hands_.ReturnToGame();
        activity_ = Fighting;
    }
    if (PlayData->stageRepeat &&
        diary_.Now() > defeat.second + (HasGrown() ? RetryDelay : HopelessRetryDelay))
        GoToNextStage();

    if (Hands::SeesBadge("openMenu") && diary_.Now() > lastLookIntoMenu_ + MenuInterval) LookIntoMenu();

    // The player watches his hero while he wins, and visits screens more often while he doesn't. Habits
    // in the menu wait only for their own pause.
    const double minPause =
        std::min(diary_.Now() / 15, PlayData->stageRepeat ? MaxPauseAfterDefeat : MaxPauseWhileWinning);
    for (size_t n = 0; n < memories_.size(); ++n) {
        const Habit& habit = AllHabits()[n];
        const double pause = habit.inMenu ? habit.pause : std::max(double(habit.pause), minPause);
        if (diary_.Now() < memories_[n].lastVisit + pause) continue;
        if (memories_[n].curious || IsDue(habit)) return PerformHabit(habit, memories_[n]);
    }
}

void SensiblePlayer::LookIntoMenu() {
    hands_.Tap("openMenu");
    for (size_t n = 0; n < memories_.size(); ++n)
        if (AllHabits()[n].inMenu) memories_[n].curious = AllHabits()[n].ShowsSign();
    hands_.Tap("Menu/away");
    lastLookIntoMenu_ = diary_.Now();
}

bool SensiblePlayer::HasGrown() const {
    return StatTotals::Instance.BattlePower().ToDouble() >
           ClearlyStronger * diary_.LastDefeat().power.ToDouble();
}

// Goes on with the next stage. If the hero is far back, the newest one is selected in the stage list.
void SensiblePlayer::GoToNextStage() {
    if (!hands_.Tap("repeatStage") || !DataHandler::IsStageCleared(PlayData->curStage + FarBack)) return;
    Habits::ReturnToNewestStage(hands_);
    hands_.ReturnToGame();
}

bool SensiblePlayer::IsDue(const Habit& habit) {
    if (habit.unasked) return true;
    if (habit.gems > 0 && Hands::NumberAt("rightTop/amounts/gems") >= habit.gems) return true;
    return habit.ShowsSign();
}

void SensiblePlayer::PerformHabit(const Habit& habit, Memory& memory) {
    memory.curious = false;
    activity_ = habit.activity;
    if (habit.inMenu) hands_.Tap("openMenu");
    const bool hasSign = !habit.unasked && habit.ShowsSign();
    const std::vector<std::string> before = CurrentScores();
    const bool gained =
        (hasSign || habit.unasked || !habit.inMenu) && hands_.Tap(habit.button) && habit.perform(hands_);
    if (gained) diary_.Write(Mood::Good, habit.activity + DescribeChanges(before));
    if (!hands_.ReturnToGame())
        diary_.Write(Mood::Trouble, fmt::format("can't leave view {}", Views::TopCode()));
    hands_.Tap("Menu/away");
    activity_ = Fighting;

    memory.lastVisit = diary_.Now();
    memory.idleVisits = hasSign && !gained ? memory.idleVisits + 1 : 0;
    if (memory.idleVisits == MaxIdleVisits)
        diary_.Write(Mood::Trouble, fmt::format("follows the dot of {} in vain", habit.button));
}
