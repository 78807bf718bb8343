/*
 * Drives a simulated player through the game and reports how he fares. Play calls LookAround until
 * the diary's clock reaches the next full minute, then prints a line of progress and, at the end,
 * a summary. In between, whenever hands_ waits, the hook set in the constructor brings the diary,
 * the purse and the seconds per activity up to date. Sleep closes the diary around a restart of
 * the game and begins the next day.
 */
#include "tools/drive/player/virtual_player.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>
#include <ostream>
#include <string>
#include <utility>
#include <vector>

#include "core/format_string.h"
#include "store/derived/stat_totals.h"
#include "store/families/conditions.h"
#include "store/families/player.h"

using DataHandler::PlayData;
using Mood = Diary::Mood;

namespace {

constexpr char MoodMarks[] = "*^+ -!";  // One for each Mood.

// What ends a battle outside the stages, and the first of the cards that Horde Night offers.
constexpr const char* BattleButtons[] = {"ArenaResult/ok", "Arcade/result/ok", "CardTable/sheet/cards/card0",
                                         "NightReport/sheet/reward/send"};

std::string Power() {
    return FormatString::TextBigNumber(StatTotals::Instance.BattlePower());
}

}  // namespace

VirtualPlayer::VirtualPlayer(std::ostream& out) : hands_(out), out_(out) {
    // The hook holds `this`, so the player has to stay where he was constructed.
    hands_.onWait = [this] {
        diary_.RecordField();
        purse_.Count(activity_);
        // The time since the previous wait goes to the activity that is set now: with 100 seconds
        // counted and the clock at 102.5, it gets 2.5. So activity_ must be set before the wait
        // that belongs to it.
        const double before = std::exchange(countedSeconds_, diary_.Now());
        secondsByActivity_[activity_] += countedSeconds_ - before;
    };
}

void VirtualPlayer::Play(int minutes, bool printsDiary) {
    const int first = minutes_;
    for (const int last = minutes_ + minutes; minutes_ < last;) {
        // The goal is a point on the diary's clock, not a span. When minute 11 ends late, at
        // second 665 instead of 660, minute 12 still ends at 720 and is shorter. The loop relies
        // on LookAround to let that clock advance.
        for (++minutes_; diary_.Now() < minutes_ * 60;) LookAround();
        PrintDiary(printsDiary);
        out_ << fmt::format("minute {:3}  stage {:5} level {:3}  power {}\n", minutes_,
                            StageName(PlayData->curStage), PlayData->playerLv, Power());
    }
    PrintSummary(first);
    out_ << fmt::format("day {} gems {}\n", day_, purse_.DescribeGemChanges())
         << fmt::format("day {} balance {}\n", day_, Purse::DescribeBalance())
         << fmt::format(
                "day {} has trained {} times in all\n", day_,
                DataHandler::GetAchievementValue({eContentType::None, eCondition::EnhanceGoldAll, 0, 0}))
         << fmt::format("day {} time {}\n", day_, DescribeTime());
}

std::string VirtualPlayer::DescribeTime() {
    double all = 0;
    std::vector<std::pair<double, std::string>> activities;
    // The exchange leaves an empty map behind, so the next call begins at zero.
    for (const auto& [activity, seconds] : std::exchange(secondsByActivity_, {})) {
        all += seconds;
        activities.emplace_back(seconds, activity);
    }
    // Seconds come first in the pair, so this puts the longest activity in front.
    std::ranges::sort(activities, std::greater());
    std::string text;
    for (const auto& [seconds, activity] : activities)
        text += fmt::format("{}{} {:.0f} %", text.empty() ? "" : ", ", activity, 100 * seconds / all);
    return text;
}

void VirtualPlayer::PrintSummary(int from) const {
    const auto longest = [this](const char* what, Mood first, Mood last, double begin, double end) {
        const Diary::Interval interval = diary_.LongestInterval(first, last, begin, end);
        return fmt::format("{} for {:.0f} seconds from second {:.0f} on", what, interval.seconds,
                           interval.start);
    };
    const auto nothingNew = [&](double begin, double end) {
        return longest("nothing new", Mood::Sight, Mood::Sight, begin, end) + ", " +
               longest("no new stage", Mood::NewStage, Mood::NewStage, begin, end);
    };
    const Tally& tally = diary_.GetTally();
    const double now = diary_.Now(), start = from * 60.;
    // Begins with the whole hour that contains `from`: from minute 90 to minute 150 it prints
    // hours 2 and 3, and hour 2 includes what happened before minute 90.
    for (int hour = from / 60; hour * 60 < minutes_; ++hour) {
        const double begin = hour * 3600, end = std::min(begin + 3600, now);
        out_ << fmt::format("hour {}: {}; {} first sights, {}\n", hour + 1, tally.DescribeStages(begin, end),
                            diary_.Count(Mood::Sight, begin, end), nothingNew(begin, end));
    }
    out_ << longest("nothing good", Mood::Sight, Mood::Good, 0, now) << '\n'
         << nothingNew(0, now) << '\n'
         << fmt::format("day {}: {}; {} first sights\n", day_, tally.DescribeStages(start, now),
                        diary_.Count(Mood::Sight, start, now))
         << fmt::format("day {} dungeons: {}\n", day_, tally.DescribeDungeons(start, now))
         << fmt::format("day {} rivals: {}\n", day_, tally.DescribeRivals(start, now));
}

bool VirtualPlayer::Sleep(const std::function<bool()>& restart) {
    diary_.Close();
    // If the restart fails, the diary stays closed and the day isn't counted.
    if (!restart()) return false;
    diary_.Open();
    purse_.Open();
    ++day_;
    diary_.Write(Mood::Plain, "comes back");
    return true;
}

void VirtualPlayer::TapBattleButtons() {
    for (const char* button : BattleButtons) hands_.Tap(button);
}

void VirtualPlayer::PrintDiary(bool all) {
    // Entries that are left out are passed over for good: a later call with `all` doesn't bring
    // them back. The mood's number is the index into MoodMarks, so the marks must keep the order
    // of the moods.
    for (; nextEntry_ < diary_.Entries().size(); ++nextEntry_)
        if (const Diary::Entry& entry = diary_.Entries()[nextEntry_]; all || entry.mood == Mood::Trouble)
            out_ << fmt::format("  {:5.0f} {} {}\n", entry.second, MoodMarks[int(entry.mood)], entry.text);
}
