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
#include "store/families/player.h"

using DataHandler::PlayData;
using Mood = Diary::Mood;

namespace {

std::string Power() {
    return FormatString::TextBigNumber(StatTotals::Instance.BattlePower());
}

}  // namespace

VirtualPlayer::VirtualPlayer(std::ostream& out) : hands_(out), out_(out) {
    hands_.onGlance = [this] {
        diary_.LookAtField();
        purse_.Count(doing_);
        const double before = std::exchange(glanced_, diary_.Now());
        seconds_[doing_] += glanced_ - before;
    };
}

void VirtualPlayer::Play(int minutes, bool tellsAll) {
    const int first = minutes_;
    for (const int last = minutes_ + minutes; minutes_ < last;) {
        for (++minutes_; diary_.Now() < minutes_ * 60;) LookAround();
        Tell(tellsAll);
        out_ << fmt::format("minute {:3}  stage {:5} level {:3}  power {}\n", minutes_,
                            StageName(PlayData->curStage), PlayData->playerLv, Power());
    }
    SumUp(first);
    out_ << fmt::format("day {} gems {}\n", day_, purse_.TellGems())
         << fmt::format("day {} left {}\n", day_, Purse::TellRest())
         << fmt::format("day {} time {}\n", day_, TellTime());
}

std::string VirtualPlayer::TellTime() {
    double all = 0;
    std::vector<std::pair<double, std::string>> deeds;
    for (const auto& [deed, seconds] : std::exchange(seconds_, {})) {
        all += seconds;
        deeds.emplace_back(seconds, deed);
    }
    std::ranges::sort(deeds, std::greater());
    std::string text;
    for (const auto& [seconds, deed] : deeds)
        text += fmt::format("{}{} {:.0f} %", text.empty() ? "" : ", ", deed, 100 * seconds / all);
    return text;
}

void VirtualPlayer::SumUp(int from) const {
    const auto without = [this](const char* what, Mood first, Mood last, double begin, double end) {
        const Diary::Stretch dull = diary_.Longest(first, last, begin, end);
        return fmt::format("{} for {:.0f} seconds from second {:.0f} on", what, dull.seconds, dull.from);
    };
    const auto nothingNew = [&](double begin, double end) {
        return without("nothing new", Mood::Sight, Mood::Sight, begin, end) + ", " +
               without("no new stage", Mood::NewStage, Mood::NewStage, begin, end);
    };
    const Tally& tally = diary_.GetTally();
    const double now = diary_.Now(), start = from * 60.;
    for (int hour = from / 60; hour * 60 < minutes_; ++hour) {
        const double begin = hour * 3600, end = std::min(begin + 3600, now);
        out_ << fmt::format("hour {}: {}; {} first sights, {}\n", hour + 1, tally.TellFront(begin, end),
                            diary_.Count(Mood::Sight, begin, end), nothingNew(begin, end));
    }
    out_ << without("nothing good", Mood::Sight, Mood::Good, 0, now) << '\n'
         << nothingNew(0, now) << '\n'
         << fmt::format("day {}: {}; {} first sights\n", day_, tally.TellFront(start, now),
                        diary_.Count(Mood::Sight, start, now))
         << fmt::format("day {} dungeons: {}\n", day_, tally.TellDungeons(start, now))
         << fmt::format("day {} rivals: {}\n", day_, tally.TellRivals(start, now));
}

bool VirtualPlayer::Sleep(const std::function<bool()>& night) {
    diary_.Close();
    if (!night()) return false;
    diary_.Open();
    purse_.Open();
    ++day_;
    diary_.Write(Mood::Plain, "comes back");
    return true;
}

void VirtualPlayer::Tell(bool all) {
    for (; told_ < diary_.Entries().size(); ++told_)
        if (const Diary::Entry& entry = diary_.Entries()[told_]; all || entry.mood == Mood::Trouble)
            out_ << fmt::format("  {:5.0f} {} {}\n", entry.second, "*^+ -!"[int(entry.mood)], entry.text);
}
