#include "server/features/attendance.h"

#include <algorithm>

#include "data/rules/game_calendar.h"
#include "server/goods.h"
#include "server/tables/master_tables.h"

namespace {

struct Board {
    const dAttend& table;
    cAttend& state;

    bool IsFull() const { return state.day >= static_cast<int>(table.rewards.size()); }
    bool WasTaken(DateTime now) const { return state.attendAt >= GameCalendar::Day(now); }  // today's gift
    bool IsOpen(DateTime now) const { return !WasTaken(now) && !IsFull() && table.endAt > now; }
};

// The board as it stands today: a repeating one starts over on the day after its last gift.
std::optional<Board> Find(Call& call, int type) {
    const auto& tables = *call.tables.Data().sysAttend;
    auto& states = *call.play().playAttend;
    const auto ofType = [type](auto& board) { return board.attendType == type; };
    const auto table = std::find_if(tables.begin(), tables.end(), ofType);
    if (table == tables.end()) return {};
    auto state = std::find_if(states.begin(), states.end(), ofType);
    if (state == states.end()) state = states.insert(state, cAttend{.attendType = type});
    const Board board{*table, *state};
    if (table->isRepeat && board.IsFull() && !board.WasTaken(call.now)) {
        state->day = 0;
        state->clearCnt++;
    }
    return board;
}

}  // namespace

Reply<AttendInfoReturn> Attendance::Info(Call& call, const AttendTypeRequest& request) {
    const auto board = Find(call, request.attendType);
    if (!board) return eErrorCode::INVALID_DATA;
    board->state.attend = board->IsOpen(call.now);
    return AttendInfoReturn{board->state.attend, board->state, call.play().playCurrency};
}

Reply<AttendInfoReturn> Attendance::Get(Call& call, const AttendTypeRequest& request) {
    const auto board = Find(call, request.attendType);
    if (!board) return eErrorCode::INVALID_DATA;
    cAttend& state = board->state;
    if (!board->IsOpen(call.now) || request.attendDay != state.day + 1) return eErrorCode::UNABLE_REWARD;
    Grant(call.player(), board->table.rewards[static_cast<size_t>(state.day)].rewards);
    state.day++;
    state.attendAt = call.now;
    state.attend = false;
    return AttendInfoReturn{false, state, call.play().playCurrency};
}
