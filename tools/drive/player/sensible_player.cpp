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
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

using DataHandler::PlayData;
using Mood = Diary::Mood;

namespace {

constexpr float Glance = 1;  // seconds between two looks at the main layer
// After a defeat he goes on when he has grown clearly stronger. Else he tries his luck after a while.
constexpr float Sulks = 40, Patience = 180;
constexpr double Stronger = 1.03;
constexpr double Curiosity = 120;  // at least between two visits without a dot
constexpr float Neglect = 900;     // after which he looks after his strength though nothing calls
constexpr double MostCalm = 720;   // seconds that he leaves any screen alone once he has played for long
constexpr float MenuPause = 120;   // seconds between two looks into the menu, whose one dot stands for many
constexpr int FarBack = 2;         // stages behind the last one that he has won
constexpr int IdleVisitsToDoubt = 3;

std::string Power() {
    return FormatString::TextBigNumber(StatTotals::Instance.BattlePower());
}

// The numbers that he is proud of. The diary notes each after a deed that has changed it.
struct Pride {
    const char* what;
    std::string (*now)();
};
constexpr Pride AllPrides[] = {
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

std::vector<std::string> Prides() {
    std::vector<std::string> all;
    for (const Pride& pride : AllPrides) all.push_back(pride.now());
    return all;
}

std::string ChangedSince(const std::vector<std::string>& before) {
    std::string changed;
    for (size_t n = 0; n < before.size(); ++n)
        if (const std::string now = AllPrides[n].now(); now != before[n])
            changed += fmt::format("{} {} {}", changed.empty() ? ":" : ",", AllPrides[n].what, now);
    return changed;
}

}  // namespace

SensiblePlayer::SensiblePlayer(std::ostream& out) : VirtualPlayer(out), memories_(AllHabits().size()) {}

void SensiblePlayer::LookAround() {
    hands_.Wait(Glance);
    if (Screens::IsOpen("Defeat")) return;
    const Diary::Defeat& defeat = diary_.LastDefeat();
    for (size_t n = 0; n < memories_.size(); ++n)
        memories_[n].curious |=
            AllHabits()[n].afterDefeat && defeat.second > memories_[n].lastVisit + Curiosity;
    if (const std::string news = Hands::Reads("unlockSheet/banner/title"); !news.empty()) {
        diary_.Write(Mood::Sight, "is told: " + news);
        hands_.Wait(2);
        if (!hands_.Tap("unlockSheet/banner/go") || Views::TopCode() == 0)
            diary_.Write(Mood::Trouble, "is led nowhere by " + news);
        hands_.BackToGame();
        for (size_t n = 0; n < memories_.size(); ++n)
            if (AllHabits()[n].forFun) memories_[n].lastVisit = -AllHabits()[n].pause;
    }
    if (const int view = Views::TopCode(); view > Views::CoveredCode) {
        diary_.Write(Mood::Plain, fmt::format("finds view {} in his way", view));
        hands_.BackToGame();
    }
    if (Hands::Sees("missions/bar/step/done")) {
        const std::string step = Hands::Reads("missions/bar/step/goal");
        doing_ = "follows the guide";
        if (hands_.Tap("missions/bar")) diary_.Write(Mood::Good, "claims for: " + step);
        hands_.BackToGame();
        doing_ = Fighting;
    }
    if (PlayData->stageRepeat && diary_.Now() > defeat.second + (HasGrown() ? Sulks : Patience)) GoOn();

    if (Hands::SeesDot("openMenu") && diary_.Now() > lastLookIntoMenu_ + MenuPause) LookIntoMenu();

    // He watches his hero while he wins, and looks after his strength while he doesn't. What he has found in
    // the menu doesn't wait for that.
    const double calm = std::min(diary_.Now() / 15, PlayData->stageRepeat ? Curiosity : MostCalm);
    for (size_t n = 0; n < memories_.size(); ++n) {
        const Habit& habit = AllHabits()[n];
        const double pause = habit.inMenu ? habit.pause : std::max(double(habit.pause), calm);
        if (diary_.Now() < memories_[n].lastVisit + pause) continue;
        memories_[n].curious |= habit.afterDefeat && diary_.Now() > memories_[n].lastVisit + Neglect;
        if (memories_[n].curious || Calls(habit)) return Follow(habit, memories_[n]);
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
    return StatTotals::Instance.BattlePower().ToDouble() > Stronger * diary_.LastDefeat().power.ToDouble();
}

// Goes on with the next stage, and returns to the front by the list if the hero has fallen far back.
void SensiblePlayer::GoOn() {
    if (!hands_.Tap("repeatStage") || !DataHandler::IsStageCleared(PlayData->curStage + FarBack)) return;
    Habits::ReturnToFront(hands_);
    hands_.BackToGame();
}

bool SensiblePlayer::Calls(const Habit& habit) {
    if (habit.forFun) return true;
    if (habit.gems > 0 && Hands::Number("rightTop/amounts/gems") >= habit.gems) return true;
    return habit.ShowsSign();
}

void SensiblePlayer::Follow(const Habit& habit, Memory& memory) {
    memory.curious = false;
    doing_ = habit.deed;
    if (habit.inMenu) hands_.Tap("openMenu");
    const bool called = !habit.forFun && habit.ShowsSign();
    const std::vector<std::string> before = Prides();
    const bool gained =
        (called || habit.forFun || !habit.inMenu) && hands_.Tap(habit.button) && habit.act(hands_);
    if (gained) diary_.Write(Mood::Good, habit.deed + ChangedSince(before));
    if (!hands_.BackToGame())
        diary_.Write(Mood::Trouble, fmt::format("can't leave view {}", Views::TopCode()));
    hands_.Tap("Menu/away");
    doing_ = Fighting;

    memory.lastVisit = diary_.Now();
    memory.idleVisits = called && !gained ? memory.idleVisits + 1 : 0;
    if (memory.idleVisits == IdleVisitsToDoubt)
        diary_.Write(Mood::Trouble, fmt::format("follows the dot of {} in vain", habit.button));
}
