#include "data/rules/gold_lines.h"

#include <algorithm>
#include <climits>
#include <cstdint>

#include "data/records/char_stats.h"

namespace {

constexpr int FirstRenumbered = int(eGoldEnhanceType::CrtRate);
constexpr int NewNumbers = 10;  // The difference between new and old ids.
// New levels for one old level of critical chance and of critical damage.
constexpr int64_t Steps[] = {10, 100};

nIdLv OfToday(const nIdLv& row) {
    if (row.sid >= FirstRenumbered + NewNumbers) return {row.sid - NewNumbers, row.lv};
    const int index = row.sid - FirstRenumbered;
    if (index < 0 || index >= std::ssize(Steps) || row.lv < 1) return row;
    return {row.sid, int(std::min<int64_t>((row.lv - 1) * Steps[index] + 1, INT_MAX))};
}

}  // namespace

// If a player has levels under both ids, those under the new id include the old ones.
std::vector<nIdLv> GoldLines::FromStored(const std::vector<nIdLv>& stored) {
    std::vector<nIdLv> levels;
    for (const nIdLv& row : stored) {
        const nIdLv current = OfToday(row);
        const auto known = std::ranges::find(levels, current.sid, &nIdLv::sid);
        if (known == levels.end())
            levels.push_back(current);
        else
            known->lv = std::max(known->lv, current.lv);
    }
    return levels;
}

std::vector<nIdLv> GoldLines::ToStored(std::vector<nIdLv> levels) {
    for (nIdLv& row : levels)
        if (row.sid >= FirstRenumbered) row.sid += NewNumbers;
    return levels;
}
