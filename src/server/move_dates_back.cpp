#include "server/move_dates_back.h"

#include <fmt/format.h>

#include <algorithm>

#include "data/rules/game_calendar.h"

namespace {

// Moves back the dates of a record and of all records in it.
class DateMover {
public:
    DateMover(DateTime lastSeen, DateTime now) : lastSeen_(lastSeen), now_(now) {}

    // Called by DescribeFields for each field. It passes pointers to const, even if the record isn't const.
    template <class T>
    void Add(const char*, const T* field, auto...) {
        Visit(const_cast<T&>(*field));
    }
    template <class T>
    void Visit(T& value) {
        if constexpr (requires { value.DescribeFields(*this); }) value.DescribeFields(*this);
    }
    template <class T>
    void Visit(std::optional<T>& value) {
        if (value) Visit(*value);
    }
    template <class T>
    void Visit(std::vector<T>& rows) {
        for (T& row : rows) Visit(row);
    }
    void Visit(DateTime& date) {
        if (date <= now_ || date == DateTime::Max()) return;
        // The end of a day, a week or a month becomes the end of the current one.
        for (const auto period : {GameCalendar::DayStart, GameCalendar::WeekStart, GameCalendar::MonthStart})
            if (date == period(lastSeen_, 1)) {
                date = period(now_, 1);
                return;
            }
        date = date - (lastSeen_ - now_);
    }

private:
    const DateTime lastSeen_, now_;
};

}  // namespace

bool MoveDatesBack(Call& call) {
    Player& player = call.player();
    const DateTime lastSeen = std::max(player.seenAt, player.day);
    if (lastSeen <= call.now) return false;
    DateMover mover(lastSeen, call.now);
    mover.Visit(player.play);
    mover.Visit(player.raid);
    player.seenAt = call.now;
    player.day = std::min(player.day, GameCalendar::DayStart(call.now));
    constexpr std::pair<const char*, const char*> columns[] = {{"guild_standing", "rejoin_at"},
                                                               {"guild_applications", "made_at"},
                                                               {"guild_bans", "until"},
                                                               {"chat_messages", "sent_at"}};
    for (const auto& [table, column] : columns)
        call.database.Run(
            fmt::format("UPDATE {0} SET {1} = {1} - ? WHERE player = ? AND {1} > ?", table, column),
            {(lastSeen - call.now).ticks, call.card.player, call.now.Ticks()});
    return true;
}
