/*
 * Turns table rows into the prices, chances and effects of a mask's level. FindRow picks the row
 * and the steps into it, and each price or effect is a base plus an increase for each step. The
 * Terms from TermsAt are then the input for Chance and RarityOfPart.
 */
#include "data/rules/mask_rules.h"

#include <algorithm>
#include <numeric>

#include "data/rules/rates.h"

namespace MaskRules {

namespace {

template <class Row>
struct RowAtLevel {
    Row row;
    int levelsIntoRow;  // Levels since the row's first one.
};

// Returns the row for a level. Each row is for the levels up to its own `lv`. Levels above the last row use
// the first row.
template <class Row>
RowAtLevel<Row> FindRow(const std::vector<Row>& rows, int level) {
    // Rows must ascend by `lv`. With rows up to 10 and 20, level 13 gets the second row and 13 -
    // 11 = 2 steps. The first row counts from 0, so level 1 is already one step into it.
    for (int first = 0; const Row& row : rows) {
        if (row.lv >= level) return {row, level - first};
        first = row.lv + 1;
    }
    return {rows.empty() ? Row() : rows.front(), level};
}

}  // namespace

Terms TermsAt(const std::vector<dMakeupEnhance>& rows, int level) {
    const auto [row, steps] = FindRow(rows, level);
    return {.paintPrice = row.openPrice + row.openPriceInc * steps,
            .wipePrice = row.resetPrice + row.resetPriceInc * steps,
            .tryPrice = row.price + row.priceInc * steps,
            .minRate = row.minRate,
            .maxRate = row.maxRate,
            .failRate = row.failRate,
            .wrenchRate = row.addRate};
}

std::vector<Effect> EffectsAt(const std::vector<dMakeup>& rows, int level) {
    using enum eEffectType;
    // Level 0 would otherwise match the first row and get its base effects.
    const auto [row, steps] = level > 0 ? FindRow(rows, level) : RowAtLevel<dMakeup>{};
    return {{AtkBuff, row.atkBase + row.atkInc * steps},
            {HpBuff, row.hpBase + row.hpInc * steps},
            {DefBase, row.defBase + row.defInc * steps},
            {SkillDamage, row.skillAtkBase + row.skillAtkInc * steps},
            {NormalAtk, row.normalAtkBase + row.normalAtkInc * steps}};
}

int MaxLevel(const std::vector<dMakeup>& rows) {
    return rows.empty() ? 0 : rows.back().lv;
}

std::string NameKeyAt(const std::vector<dMakeup>& rows, int level) {
    return FindRow(rows, level).row.maskName;
}

int PaintedPartCount(const cMakeup& mask) {
    // Parts count up to the first rate of 0: rates of 5, 7, 0, 0 give 2.
    return int(std::ranges::find(mask.rates, 0) - mask.rates.begin());
}

int Chance(const Terms& terms, const cMakeup& mask, bool wrench) {
    const int64_t bonus =
        int64_t{terms.failRate} * std::max(mask.failCnt, 0) + (wrench ? terms.wrenchRate : 0);
    // The type of `bonus` makes the sum 64 bits wide, and the cap applies before the result is
    // narrowed to int.
    return int(std::min<int64_t>(std::accumulate(mask.rates.begin(), mask.rates.end(), bonus), FullRate));
}

int RarityOfPart(const Terms& terms, int rate) {
    constexpr int rarest = 7;
    // With rates from 100 to 800 a step is 100, so 200 still has rarity 1 and 201 has 2. What the
    // division drops falls to the highest rarity.
    const int step = (terms.maxRate - terms.minRate) / rarest;
    int rarity = 1;
    while (rarity < rarest && rate > terms.minRate + rarity * step) ++rarity;
    return rarity;
}

}  // namespace MaskRules
