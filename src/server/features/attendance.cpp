#include "server/features/attendance.h"

#include <algorithm>

#include "server/goods.h"
#include "server/tables/master_tables.h"
#include "server/tables/table_reader.h"

namespace {

struct Board {
    const dAttend& table;
    cAttend& state;
};

std::optional<Board> Find(Call& call, int type) {
    const auto& tables = *call.tables.Data().sysAttend;
    auto& states = *call.play().playAttend;
    const auto ofType = [type](auto& board) { return board.attendType == type; };
    const auto table = std::find_if(tables.begin(), tables.end(), ofType);
    if (table == tables.end()) return {};
    auto state = std::find_if(states.begin(), states.end(), ofType);
    if (state == states.end()) state = states.insert(state, cAttend{.attendType = type});
    return Board{*table, *state};
}

// Whether today's gift waits. A repeating board starts over on the day after its last gift.
bool IsOpen(const Board& board, DateTime now) {
    const bool today = board.state.attendAt >= GameCalendar::Day(now);
    const bool full = board.state.day >= static_cast<int>(board.table.rewards.size());
    if (!today && full && board.table.isRepeat) {
        board.state.day = 0;
        board.state.clearCnt++;
        return true;
    }
    return !today && !full && board.table.endAt > now;
}

}  // namespace

Reply<AttendInfoReturn> Attendance::Info(Call& call, const AttendTypeRequest& request) {
    const auto board = Find(call, request.attendType);
    if (!board) return eErrorCode::INVALID_DATA;
    board->state.attend = IsOpen(*board, call.now);
    return AttendInfoReturn{board->state.attend, board->state, call.play().playCurrency};
}

Reply<AttendInfoReturn> Attendance::Get(Call& call, const AttendTypeRequest& request) {
    const auto board = Find(call, request.attendType);
    if (!board) return eErrorCode::INVALID_DATA;
    cAttend& state = board->state;
    if (!IsOpen(*board, call.now) || request.attendDay != state.day + 1) return eErrorCode::UNABLE_REWARD;
    Grant(call.player(), board->table.rewards[static_cast<size_t>(state.day)].rewards);
    state.day++;
    state.attendAt = call.now;
    state.attend = false;
    return AttendInfoReturn{false, state, call.play().playCurrency};
}
