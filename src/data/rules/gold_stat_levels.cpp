#include "data/rules/gold_stat_levels.h"

#include <algorithm>
#include <climits>
#include <cstdint>
#include <unordered_map>

#include "data/records/char_stats.h"

namespace {

constexpr int FirstRenumberedId = int(eGoldEnhanceType::CrtRate);
// Rows with small levels are stored under their eGoldEnhanceType plus this offset.
constexpr int NewIdOffset = 10;
// New levels for one old level of critical chance and of critical damage.
constexpr int64_t LevelsPerOldLevel[] = {10, 100};

nIdLv ConvertStoredRow(const nIdLv& row) {
    if (row.sid >= FirstRenumberedId + NewIdOffset) return {row.sid - NewIdOffset, row.lv};
    const int index = row.sid - FirstRenumberedId;
    if (index < 0 || index >= std::ssize(LevelsPerOldLevel) || row.lv < 1) return row;
    return {row.sid, int(std::min<int64_t>((row.lv - 1) * LevelsPerOldLevel[index] + 1, INT_MAX))};
}

}  // namespace

// If a player has levels under both ids, those under the new id include the old ones.
std::vector<nIdLv> GoldStatLevels::FromStored(const std::vector<nIdLv>& stored) {
    std::vector<nIdLv> levels;
    std::unordered_map<int, size_t> indexes;
    for (const nIdLv& row : stored) {
        const nIdLv current = ConvertStoredRow(row);
        const auto [index, isNew] = indexes.emplace(current.sid, levels.size());
        if (isNew)
            levels.push_back(current);
        else
            levels[index->second].lv = std::max(levels[index->second].lv, current.lv);
    }
    return levels;
}

std::vector<nIdLv> GoldStatLevels::ToStored(std::vector<nIdLv> levels) {
    for (nIdLv& row : levels)
        if (row.sid >= FirstRenumberedId) row.sid += NewIdOffset;
    return levels;
}
