#include "ui/plan/day_board.h"

#include <algorithm>

#include "data/records/attendance.h"
#include "engine/ui/binder.h"
#include "engine/ui/layout.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_attend_item.h"

REGISTER_COMPONENT(DayBoard)

namespace {

constexpr int MostColumns = 7;

// 7, 5 + 5, 7 + 7
int ColumnsFor(int days) {
    const int lines = (days + MostColumns - 1) / MostColumns;
    return (days + lines - 1) / std::max(lines, 1);
}

}  // namespace

void DayBoard::Bind(Binder& bind) {
    bind.Parts("", cells_);
}

void DayBoard::Show(const std::vector<AttendReward>& days, int claimed, bool open) {
    const int count = std::min<int>(std::ssize(days), std::ssize(cells_));
    auto& layout = *object->Get<LayoutGroup>();
    layout.columns = std::max(1, ColumnsFor(count));
    const int lines = (count + layout.columns - 1) / layout.columns;
    const Rect own = object->LocalRect();
    const auto share = [](float length, float gap, int parts) {
        return (length + gap) / static_cast<float>(std::max(parts, 1)) - gap;
    };
    layout.cell = {share(own.width, layout.spacing.x, layout.columns),
                   share(own.height, layout.spacing.y, lines)};
    for (int n = 0; GoodsAttendItem * cell : cells_) {
        cell->object->SetActive(n < count && !days[static_cast<size_t>(n)].rewards.empty());
        if (!cell->object->ActiveSelf()) {
            ++n;
            continue;
        }
        const auto& rewards = days[static_cast<size_t>(n++)].rewards;
        cell->SetDay(n);
        cell->SetData(rewards[0]);
        if (rewards.size() > 1) cell->SetSecondGoods(rewards[1].rewardType, rewards[1].rewardId);
        cell->ShowProgress(open, claimed);
        cell->onClaim = [this](int day) {
            if (onClaim) onClaim(day);
        };
    }
    layout.Arrange();
}
