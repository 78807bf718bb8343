#include "data/rules/attend_rules.h"

#include "data/rules/game_calendar.h"

namespace {

bool TakenToday(const cAttend& play, DateTime now) {
    return play.attendAt >= GameCalendar::Day(now);
}

}  // namespace

cAttend AttendRules::Now(const dAttend& board, cAttend play, DateTime now) {
    const bool monthly = board.endAt == GameCalendar::Month(now, 1);
    if (monthly && play.attendAt < GameCalendar::Month(now)) play.day = 0;
    if (board.isRepeat && IsFull(board, play) && !TakenToday(play, now)) {
        play.day = 0;
        play.clearCnt++;
    }
    return play;
}

bool AttendRules::IsFull(const dAttend& board, const cAttend& play) {
    return play.day >= int(board.rewards.size());
}

bool AttendRules::IsOpen(const dAttend& board, const cAttend& play, DateTime now) {
    return !TakenToday(play, now) && !IsFull(board, play) && now < board.endAt;
}
