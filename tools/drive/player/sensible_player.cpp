#include "tools/drive/player/sensible_player.h"

#include <fmt/format.h>

#include <algorithm>
#include <ostream>

#include "core/format_string.h"
#include "store/derived/stat_totals.h"
#include "store/families/arcade.h"
#include "store/families/night.h"
#include "store/families/player.h"
#include "store/families/pvp.h"
#include "store/families/stages.h"
#include "store/families/tower.h"
#include "tools/drive/player/habits.h"
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

using DataHandler::PlayData;
using Mood = Diary::Mood;

namespace {

constexpr float Glance = 1;       // seconds between two looks at the main layer
constexpr float Sulks = 40;       // after a defeat, before he tries to go on
constexpr float Curiosity = 120;  // at least between two visits without a dot
constexpr float Neglect = 900;    // after which he looks after his strength though nothing calls
constexpr int FarBack = 2;        // stages behind the last one that he has won
constexpr int IdleVisitsToDoubt = 3;
constexpr const char* Fighting = "fights on the stages";

std::string Power() {
    return FormatString::TextBigNumber(StatTotals::Instance.BattlePower());
}

// What he is proud of. The diary tells it after a deed that has changed it.
struct Pride {
    const char* what;
    std::string (*now)();
};
constexpr Pride prides[] = {
    {"power", Power},
    {"floor", [] { return StageName(DataHandler::tower.play->clearFloor); }},
    {"score", [] { return FormatString::TextBigNumber(DataHandler::arcade.play->seasonPoint); }},
    {"duels",
     [] {
         return fmt::format("{} of {} won", DataHandler::pvp.play->totalClear,
                            DataHandler::pvp.play->totalTry);
     }},
    {"kills in a night", [] { return std::to_string(DataHandler::night.play.bestKillCnt); }},
    {"arena points", [] { return std::to_string(DataHandler::pvp.play->point); }},
};

std::vector<std::string> Prides() {
    std::vector<std::string> all;
    for (const Pride& pride : prides) all.push_back(pride.now());
    return all;
}

std::string ChangedSince(const std::vector<std::string>& before) {
    std::string changed;
    for (size_t n = 0; n < before.size(); ++n)
        if (const std::string now = prides[n].now(); now != before[n])
            changed += fmt::format("{} {} {}", changed.empty() ? ":" : ",", prides[n].what, now);
    return changed;
}

}  // namespace

SensiblePlayer::SensiblePlayer(std::ostream& out)
    : out_(out), hands_(out), doing_(Fighting), memories_(AllHabits().size()) {
    hands_.onGlance = [this] {
        diary_.LookAtField();
        purse_.Count(doing_);
    };
}

void SensiblePlayer::Play(int minutes, bool tellsAll) {
    const int first = minutes_;
    for (const int last = minutes_ + minutes; minutes_ < last;) {
        for (++minutes_; diary_.Now() < minutes_ * 60;) LookAround();
        Tell(tellsAll);
        out_ << fmt::format("minute {:3}  stage {:5} level {:3}  power {}\n", minutes_,
                            StageName(PlayData->curStage), PlayData->playerLv, Power());
    }
    SumUp(first);
    out_ << fmt::format("day {} gems {}\n", day_, purse_.TellGems())
         << fmt::format("day {} left {}\n", day_, Purse::TellRest());
}

void SensiblePlayer::SumUp(int from) const {
    const auto without = [this](const char* what, Mood first, Mood last, double begin, double end) {
        const Diary::Stretch dull = diary_.Longest(first, last, begin, end);
        return fmt::format("{} for {:.0f} seconds from second {:.0f} on", what, dull.seconds, dull.from);
    };
    const auto nothingNew = [&](double begin, double end) {
        return without("nothing new", Mood::Sight, Mood::Sight, begin, end) + ", " +
               without("no new stage", Mood::NewStage, Mood::NewStage, begin, end);
    };
    const double now = diary_.Now();
    for (int hour = from / 60; hour * 60 < minutes_; ++hour) {
        const double begin = hour * 3600, end = std::min(begin + 3600, now);
        out_ << fmt::format("hour {}: {} new stages, {} defeats, {} first sights; {}\n", hour + 1,
                            diary_.Count(Mood::NewStage, begin, end), diary_.Count(Mood::Defeat, begin, end),
                            diary_.Count(Mood::Sight, begin, end), nothingNew(begin, end));
    }
    out_ << without("nothing good", Mood::Sight, Mood::Good, 0, now) << '\n' << nothingNew(0, now) << '\n';
}

bool SensiblePlayer::Sleep(const std::function<bool()>& night) {
    diary_.Close();
    if (!night()) return false;
    diary_.Open();
    purse_.Open();
    ++day_;
    diary_.Write(Mood::Plain, "comes back");
    return true;
}

void SensiblePlayer::LookAround() {
    hands_.Wait(Glance);
    if (Screens::IsOpen("Defeat")) {
        lastDefeat_ = diary_.Now();
        for (size_t n = 0; n < memories_.size(); ++n)
            memories_[n].curious |=
                AllHabits()[n].afterDefeat && lastDefeat_ > memories_[n].lastVisit + Curiosity;
        return;
    }
    if (const std::string news = Hands::Reads("unlockSheet/banner/title"); !news.empty()) {
        diary_.Write(Mood::Sight, "is told: " + news);
        hands_.Wait(2);
        if (!hands_.Tap("unlockSheet/banner/go") || Views::Top() == 0)
            diary_.Write(Mood::Trouble, "is led nowhere by " + news);
        hands_.BackToGame();
        for (size_t n = 0; n < memories_.size(); ++n)
            if (AllHabits()[n].forFun) memories_[n].lastVisit = -AllHabits()[n].pause;
    }
    if (const int view = Views::Top(); view > Views::Covered) {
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
    if (PlayData->stageRepeat && diary_.Now() > lastDefeat_ + Sulks) GoOn();

    for (size_t n = 0; n < memories_.size(); ++n) {
        const Habit& habit = AllHabits()[n];
        if (diary_.Now() < memories_[n].lastVisit + habit.pause) continue;
        memories_[n].curious |= habit.afterDefeat && diary_.Now() > memories_[n].lastVisit + Neglect;
        if (memories_[n].curious || Calls(habit)) return Follow(habit, memories_[n]);
    }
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
    return Hands::SeesDot(habit.inMenu ? "openMenu" : habit.button);
}

void SensiblePlayer::Follow(const Habit& habit, Memory& memory) {
    memory.curious = false;
    doing_ = habit.deed;
    if (habit.inMenu) hands_.Tap("openMenu");
    const bool called = !habit.forFun && Hands::SeesDot(habit.button);
    const std::vector<std::string> before = Prides();
    const bool gained =
        (called || habit.forFun || !habit.inMenu) && hands_.Tap(habit.button) && habit.act(hands_);
    if (gained) diary_.Write(Mood::Good, habit.deed + ChangedSince(before));
    if (!hands_.BackToGame()) diary_.Write(Mood::Trouble, fmt::format("can't leave view {}", Views::Top()));
    hands_.Tap("Menu/away");
    doing_ = Fighting;

    memory.lastVisit = diary_.Now();
    memory.idleVisits = called && !gained ? memory.idleVisits + 1 : 0;
    if (memory.idleVisits == IdleVisitsToDoubt)
        diary_.Write(Mood::Trouble, fmt::format("follows the dot of {} in vain", habit.button));
}

void SensiblePlayer::Tell(bool all) {
    for (; told_ < diary_.Entries().size(); ++told_)
        if (const Diary::Entry& entry = diary_.Entries()[told_]; all || entry.mood == Mood::Trouble)
            out_ << fmt::format("  {:5.0f} {} {}\n", entry.second, "*^+ -!"[int(entry.mood)], entry.text);
}
