/*
 * Works out where a player stands on a board of daily gifts and whether one can be claimed now.
 * IsComplete and CanClaim judge the state as given, so a restart shows only in a state that went
 * through CurrentState first.
 */
#include "data/rules/attendance_rules.h"

#include "data/rules/game_calendar.h"

namespace {

bool HasClaimedToday(const cAttend& state, DateTime now) {
    return state.attendAt >= GameCalendar::DayStart(now);
}

}  // namespace

cAttend AttendanceRules::CurrentState(const dAttend& board, cAttend state, DateTime now) {
    const bool monthly = board.endAt == GameCalendar::MonthStart(now, 1);
    if (monthly && state.attendAt < GameCalendar::MonthStart(now)) state.day = 0;
    // Waiting for the next game day keeps the board complete for the rest of the day on which its
    // last gift was claimed.
    if (board.isRepeat && IsComplete(board, state) && !HasClaimedToday(state, now)) {
        state.day = 0;
        state.clearCnt++;
    }
    return state;
}

bool AttendanceRules::IsComplete(const dAttend& board, const cAttend& state) {
    return state.day >= int(board.rewards.size());
}

bool AttendanceRules::CanClaim(const dAttend& board, const cAttend& state, DateTime now) {
    return !HasClaimedToday(state, now) && !IsComplete(board, state) && now < board.endAt;
}
