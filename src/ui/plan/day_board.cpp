#include "ui/plan/day_board.h"

#include <algorithm>
#include <cmath>

#include "data/records/attendance.h"
#include "engine/ui/binder.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_attend_item.h"

REGISTER_COMPONENT(DayBoard)

namespace {

constexpr int DaysPerWeek = 7;
constexpr float CellAspectRatio = 0.77f;  // A cell's width divided by its height.

Vec2 CellSize(const Rect& board, Vec2 spacing, int columns, int lines) {
    const auto divide = [](float length, float gap, int count) {
        return (length + gap) / float(count) - gap;
    };
    return {divide(board.width, spacing.x, columns), divide(board.height, spacing.y, lines)};
}

}  // namespace

void DayBoard::Bind(Binder& bind) {
    bind.Parts("", cells_);
}

// Chooses the number of columns that brings the cells closest to CellAspectRatio. If the days are several
// whole weeks, each week gets a line.
void DayBoard::ChooseCellSize(int days) const {
    auto& layout = *object->Get<LayoutGroup>();
    const auto shapeError = [](Vec2 cell) { return std::abs(std::log(cell.x / cell.y / CellAspectRatio)); };
    layout.columns = 0;
    for (int lines = 1; lines <= 3; ++lines) {
        const int columns = (days + lines - 1) / lines;
        if (days > DaysPerWeek && days % DaysPerWeek == 0 && columns != DaysPerWeek) continue;
        const Vec2 cell = CellSize(object->LocalRect(), layout.spacing, columns, lines);
        if (layout.columns > 0 && shapeError(cell) >= shapeError(layout.cellSize)) continue;
        layout.columns = columns;
        layout.cellSize = cell;
    }
}

void DayBoard::Show(const std::vector<AttendReward>& days, int claimedDays, bool canClaimNext) {
    const int count = int(std::min(days.size(), cells_.size()));
    if (count > 0) ChooseCellSize(count);
    for (int day = 1; GoodsAttendItem * cell : cells_) {
        const bool shown = day <= count && !days[day - 1].rewards.empty();
        cell->object->SetActive(shown);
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
