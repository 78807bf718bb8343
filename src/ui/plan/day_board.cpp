/*
 * Fills a fixed set of bound cells with daily rewards, hides the cells that have none and sizes
 * the grid to the board. Show drives this: it sizes the cells, fills each through ShowDay, then
 * arranges the layout. A claim goes from the cell to the board's onClaim, which is looked up at
 * that moment, so it may be set after Show.
 */
#include "ui/plan/day_board.h"

#include <algorithm>

#include "data/records/attendance.h"
#include "engine/ui/binder.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_attend_item.h"

REGISTER_COMPONENT(DayBoard)

namespace {

constexpr int DaysPerWeek = 7;

// Returns the length of each of `count` cells that share a length with gaps between them.
float Divide(float length, float gap, int count) {
    // `count` cells have one gap fewer than cells, so the length gets one more gap before the
    // division: 3 cells in 320 with gaps of 10 are 330 / 3 - 10 = 100 long. `count` must not be 0.
    return (length + gap) / float(count) - gap;
}

}  // namespace

void DayBoard::Bind(Binder& bind) {
    bind.Parts("", cells_);
}

void DayBoard::FitCells(int days) const {
    auto& layout = *object->Get<LayoutGroup>();
    const Rect board = object->LocalRect();
    // Rounds up, so that a last line that is only partly filled counts: 14 days in 4 columns make
    // (14 + 3) / 4 = 4 lines.
    const int lines = (days + layout.columns - 1) / layout.columns;
    layout.cellSize = {Divide(board.width, layout.spacing.x, layout.columns),
                       Divide(board.height, layout.spacing.y, lines)};
}

void DayBoard::Show(const std::vector<AttendReward>& days, int claimedDays, bool canClaimNext) {
    const int count = int(std::min(days.size(), cells_.size()));
    if (count > 0) FitCells(count);
    for (int day = 1; GoodsAttendItem * cell : cells_) {
        // ShowDay reads the first reward without a check, so a day without rewards must stay
        // hidden.
        const bool shown = day <= count && !days[day - 1].rewards.empty();
        cell->object->SetActive(shown);
        // Only a board of whole weeks marks each seventh day: 14 days mark 7 and 14, but 10 days
        // mark only the last.
        const bool endsWeek = count % DaysPerWeek == 0 && day % DaysPerWeek == 0;
        if (shown) ShowDay(*cell, days[day - 1], day == count || endsWeek);
        if (shown) cell->ShowProgress(canClaimNext, claimedDays);
        ++day;
    }
    object->Get<LayoutGroup>()->Arrange();
}

void DayBoard::ShowDay(GoodsAttendItem& cell, const AttendReward& day, bool special) {
    cell.SetDay(day.day, special);
    cell.SetData(day.rewards[0]);
    if (day.rewards.size() > 1) cell.SetSecondGoods(day.rewards[1].rewardType, day.rewards[1].rewardId);
    cell.onClaim = [this](int dayNumber) {
        if (onClaim) onClaim(dayNumber);
    };
}
