#include "data/rules/night_rules.h"

#include <algorithm>

#include "data/records/potion_board.h"

namespace NightRules {

int Grade(const std::vector<HordeNightRew>& rewards, int kills) {
    const auto row =
        std::ranges::find_if(rewards, [kills](const auto& reward) { return reward.killCount >= kills; });
    return int(row - rewards.begin()) + 1;
}

bool EndsAt(const PotionPath& path, size_t fromEnd, int endCell) {
    return path.size() >= fromEnd && path[path.size() - fromEnd] >= endCell;
}

bool IsComplete(const PotionPath& path, int endCell) {
    return !path.empty() && path.front() >= 0 &&
           (path.back() >= 0 || EndsAt(path, 2, endCell) || EndsAt(path, 3, endCell));
}

std::vector<int> NextCells(const PotionPath& path, int place) {
    if (place < 1 || place > int(path.size()) || path.front() < 0) return {0};
    const int last = path[size_t(place) - 1];
    std::vector<int> free;
    if (last < 0 || last >= LinkedNumber::Cells) return free;
    for (const int cell : LinkedNumber::LoadHordeNightDatas()[last])
        if (cell >= 0 && std::ranges::find(path, cell) == path.end()) free.push_back(cell);
    return free;
}

}  // namespace NightRules
