/*
 * Grades a night by its kills and checks potion paths, which are lists of cells with negative
 * numbers for empty steps.
 */
#include "data/rules/night_rules.h"

#include <algorithm>

#include "data/records/potion_board.h"

namespace NightRules {

int Grade(const std::vector<HordeNightRew>& rewards, int kills) {
    // `killCount` is the highest number of kills that still gives the row's grade.
    const auto row =
        std::ranges::find_if(rewards, [kills](const auto& reward) { return reward.killCount >= kills; });
    // Rows must ascend by kills. With limits of 10 and 20, 10 kills give grade 1, 11 give 2 and 21
    // give 3.
    return int(row - rewards.begin()) + 1;
}

bool HasEndCellAt(const PotionPath& path, size_t stepFromEnd, int firstEndCell) {
    // The size is checked first, because the unsigned subtraction would wrap on a shorter path.
    return path.size() >= stepFromEnd && path[path.size() - stepFromEnd] >= firstEndCell;
}

bool IsComplete(const PotionPath& path, int firstEndCell) {
    return !path.empty() && path.front() >= 0 &&
           (path.back() >= 0 || HasEndCellAt(path, 2, firstEndCell) || HasEndCellAt(path, 3, firstEndCell));
}

std::vector<int> NextCells(const PotionPath& path, int step) {
    if (step < 1 || step > int(path.size()) || path.front() < 0) return {0};
    const int last = path[size_t(step) - 1];
    std::vector<int> cells;
    // Keeps an empty or unknown cell from indexing the table of neighbors.
    if (last < 0 || last >= LinkedNumber::Cells) return cells;
    for (const int cell : LinkedNumber::LoadHordeNightDatas()[last])
        if (cell >= 0 && std::ranges::find(path, cell) == path.end()) cells.push_back(cell);
    return cells;
}

}  // namespace NightRules
