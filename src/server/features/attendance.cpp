/*
 * Hands out the gifts of the attendance boards. Info and ClaimGift both go through Find, which
 * pairs a board of the tables with the player's state and brings that state up to date first.
 * CollectUnclaimed works on ended boards instead, and judges them as of the day the player last
 * played.
 */
#include "server/features/attendance.h"

#include <algorithm>

#include "data/records/answers/attendance.h"
#include "data/rules/attendance_rules.h"
#include "data/rules/merged_goods.h"
#include "server/features/mail.h"
#include "server/goods.h"
#include "server/tables/master_tables.h"

namespace {

// Refers to the table row and to the player's own state, so changes to `state` are kept. It must
// not be used after the player's list of states has grown.
struct Board {
    const dAttend& table;
    cAttend& state;

    bool CanClaim(DateTime now) const { return AttendanceRules::CanClaim(table, state, now); }
};

// Returns the board with the player's state of today, which it adds or starts anew if necessary.
std::optional<Board> Find(Call& call, int type) {
    const auto& tables = *call.tables.Data().sysAttend;
    auto& states = *call.play().playAttend;
    const auto table = std::ranges::find(tables, type, &dAttend::attendType);
    if (table == tables.end()) return {};
    auto state = std::ranges::find(states, type, &cAttend::attendType);
    // Inserting can move the list, so the search result is replaced by the new position before any
    // reference is taken.
    if (state == states.end()) state = states.insert(state, cAttend{.attendType = type});
    *state = AttendanceRules::CurrentState(*table, *state, call.now);
    return Board{*table, *state};
}

}  // namespace

Reply<AttendInfoReturn> Attendance::Info(Call& call, const AttendTypeRequest& request) {
    const auto board = Find(call, request.attendType);
    if (!board) return eErrorCode::INVALID_DATA;
    board->state.attend = board->CanClaim(call.now);
    return AttendInfoReturn{board->state.attend, board->state, call.play().playCurrency};
}

Reply<AttendInfoReturn> Attendance::ClaimGift(Call& call, const AttendTypeRequest& request) {
    const auto board = Find(call, request.attendType);
    if (!board) return eErrorCode::INVALID_DATA;
    cAttend& state = board->state;
    // `day` counts the gifts already taken. After 3 gifts the request must name day 4, whose gift
    // is at index 3. A repeated request still names the old day and is refused.
    if (!board->CanClaim(call.now) || request.attendDay != state.day + 1)
        return Mail::ClaimError(call, "attend_title");
    Grant(call.player(), board->table.rewards[state.day].rewards);
    if (board->table.isRepeat) call.player().CountDeed(&cTotalRecord::attendCnt, &cDailyRecord::attendCnt);
    // Raised only after the gift was granted, because the old value is its index.
    state.day++;
    state.attendAt = call.now;
    state.attend = false;
    return AttendInfoReturn{false, state, call.play().playCurrency};
}

std::vector<nGoods> Attendance::CollectUnclaimed(nPlayData& play, const MasterTables& tables,
                                                 DateTime lastDay, DateTime now) {
    std::vector<nGoods> unclaimed;
    for (const dAttend& board : *tables.Data().sysAttend) {
        const auto state = std::ranges::find(*play.playAttend, board.attendType, &cAttend::attendType);
        // Skips boards that are still running and those for which the player has no state.
        if (now < board.endAt || state == play.playAttend->end()) continue;
        // Uses the last day rather than today, since the question is what he could have claimed
        // then.
        const cAttend lastState = AttendanceRules::CurrentState(board, *state, lastDay);
        if (AttendanceRules::CanClaim(board, lastState, lastDay)) {
            for (const nReward& gift : board.rewards[lastState.day].rewards)
                MergedGoods::Add(unclaimed, nGoods(gift));
            state->attendAt = lastDay;
        }
    }
    return unclaimed;
}
