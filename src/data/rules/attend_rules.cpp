/*
 * Works out where a player stands on an attendance board. Now returns a copy of the state with due
 * restarts applied, and IsOpen expects such a state, since it applies none itself.
 */
#include "data/rules/attend_rules.h"

#include "data/rules/game_calendar.h"

namespace {

bool TakenToday(const cAttend& state, DateTime now) {
    return state.attendAt >= GameCalendar::Day(now);
}

}  // namespace

cAttend AttendRules::Now(const dAttend& board, cAttend state, DateTime now) {
    const bool monthly = board.endAt == GameCalendar::Month(now, 1);
    // This comes before the check for a full board, so a restart by month doesn't raise clearCnt.
    if (monthly && state.attendAt < GameCalendar::Month(now)) state.day = 0;
    // A full board stays full for the rest of the day of its last reward.
    if (board.isRepeat && IsFull(board, state) && !TakenToday(state, now)) {
        state.day = 0;
        state.clearCnt++;
    }
    return state;
}

bool AttendRules::IsFull(const dAttend& board, const cAttend& state) {
    return state.day >= int(board.rewards.size());
}

bool AttendRules::IsOpen(const dAttend& board, const cAttend& state, DateTime now) {
    return !TakenToday(state, now) && !IsFull(board, state) && now < board.endAt;
}
