#include "store/families/char_stats.h"

#include <cmath>
#include <utility>

#include "data/rules/gold_lines.h"
#include "store/changes.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/load_rows.h"

namespace DataHandler {

namespace {

// One level costs square x level^2 / 100 + linear x level + base.
struct Price {
    eEffectType type;
    int square, linear, base;
};
constexpr Price GoldPrices[] = {
    {eEffectType::AtkBase, 100, 2, 97},          {eEffectType::HpBase, 100, 2, 97},
    {eEffectType::DefBase, 385, 786, 40'328},    {eEffectType::Pierce, 5625, 37'511, 6'290'160},
    {eEffectType::CrtDam, 225, 4502, 2'256'100}, {eEffectType::CrtRate, 225, 1502, 250'847},
};

int64_t PriceAt(const Price& price, int64_t level) {
    return level * level * price.square / 100 + level * price.linear + price.base;
}

const Price& PriceOf(eEffectType type) {
    static constexpr Price free{};
    const auto* price = std::ranges::find(GoldPrices, type, &Price::type);
    return price == std::end(GoldPrices) ? free : *price;
}

OrderedMap<int, dCharStat>& LinesOf(PaidWith kind) {
    return kind == PaidWith::Gold ? charStats.goldLines : charStats.pointLines;
}

int LevelOf(const dCharStat* line) {
    return line ? line->level : 0;
}

void LoadLevels(PaidWith kind, const std::vector<nIdLv>& levels) {
    for (auto& entry : levels)
        if (dCharStat* line = LinesOf(kind).Find(entry.sid)) line->level = entry.lv;
}

// Moves a line to a level, and pays the difference or gives it back.
void MoveTo(PaidWith kind, dCharStat& line, int level) {
    const int before = std::exchange(line.level, level);
    if (kind == PaidWith::Gold && line.id == int(eGoldEnhanceType::Atk))
        AddRecord(eCondition::EnhanceGoldAtk, level - before);
    if (kind == PaidWith::Gold && line.id == int(eGoldEnhanceType::Hp))
        AddRecord(eCondition::EnhanceGoldHp, level - before);
    RefreshStrength();
    if (kind == PaidWith::Points)
        AddLevelPoints(before - level);
    else
        SpendGold(GoldPrice(line.abilityType, before, level - before) -
                  GoldPrice(line.abilityType, level, before - level));
}

BigInt AtThousand(int level, int lastLevel, const BigInt& first, int growth) {
    constexpr int thousand = 1000;
    constexpr double rate = 1'000'000;
    const int interval = level / thousand;
    if (level < 0 || interval >= lastLevel / thousand) return 0;
    return first * BigInt(std::pow(growth / rate, interval * thousand) * rate) / BigInt(rate);
}

BigInt IntervalOf(eGoldEnhanceType type, int level) {
    const dCharStat* line = GetGoldLine(int(type));
    return line ? AtThousand(level, line->maxLv, line->buyingCount, line->buyingCntInc) : 0;
}

}  // namespace

void LoadGoldLines(std::vector<dCharStat> rows) {
    ReplaceRows(charStats.goldLines, rows);
}

void LoadPointLines(std::vector<dCharStat> rows) {
    ReplaceRows(charStats.pointLines, rows);
}

void LoadGoldLevels(const std::vector<nIdLv>& levels) {
    LoadLevels(PaidWith::Gold, GoldLines::FromStored(levels));
}

void LoadPointLevels(const std::vector<nIdLv>& levels) {
    LoadLevels(PaidWith::Points, levels);
}

const dCharStat* GetGoldLine(int id) {
    return charStats.goldLines.Find(id);
}

const dCharStat* GetPointLine(int id) {
    return charStats.pointLines.Find(id);
}

int GetGoldLineLevel(int id) {
    return LevelOf(GetGoldLine(id));
}

int GetPointLineLevel(int id) {
    return LevelOf(GetPointLine(id));
}

// A line that was bought before stays open, whatever it asks for since.
bool IsGoldLineOpen(const dCharStat& line) {
    return line.condType == 0 || line.level > 1 || GetGoldLineLevel(line.condType) >= line.condValue;
}

bool IsPointLineOpen(const dCharStat& line) {
    return PlayData->playerLv >= line.condValue;
}

int64_t LineValue(const dCharStat& line, int level) {
    return line.abilityValue + int64_t(line.abilityValueInc) * level;
}

BigInt GoldPrice(eEffectType type, int level, int count) {
    constexpr int64_t much = 1'000'000'000'000'000'000;  // a level costs less
    const Price& price = PriceOf(type);
    BigInt sum;
    int64_t part = 0;
    for (int i = 0; i < count; i++) {
        part += PriceAt(price, level + i);
        if (part > much) {
            sum += part;
            part = 0;
        }
    }
    return sum + part;
}

BigInt GetGoldLevelInterval(int level) {
    return IntervalOf(eGoldEnhanceType::Atk, level);
}

BigInt GetHealthLevelInterval(int level) {
    return IntervalOf(eGoldEnhanceType::Hp, level);
}

BigInt GetPlayerLevelInterval(int level) {
    return AtThousand(level, Const->playerMaxLv, Const->playerLvExp, Const->playerLvExpInc);
}

int GetAffordableLevels(PaidWith kind, const dCharStat& line) {
    const int left = line.maxLv - line.level;
    if (kind == PaidWith::Points) return std::min(left, Goods->point);
    const Price& price = PriceOf(line.abilityType);
    int64_t gold = Goods->gold.ToInt64();  // cut to 64 bits; whoever has more buys again
    int levels = 0;
    for (; levels < left; levels++) {
        gold -= PriceAt(price, line.level + levels);
        if (gold < 0) break;
    }
    return levels;
}

bool BuyLevels(PaidWith kind, int id, int count) {
    dCharStat* line = LinesOf(kind).Find(id);
    if (!line || count < 1 || count > line->maxLv - line->level) return false;
    const bool possible =
        kind == PaidWith::Gold
            ? IsGoldLineOpen(*line) && Goods->gold >= GoldPrice(line->abilityType, line->level, count)
            : IsPointLineOpen(*line) && Goods->point >= count;
    if (possible) MoveTo(kind, *line, line->level + count);
    return possible;
}

void TakeBackLevels(PaidWith kind, int id, int level) {
    dCharStat* line = LinesOf(kind).Find(id);
    if (line && level <= line->level) MoveTo(kind, *line, level);
}

std::vector<nIdLv> GetLevels(PaidWith kind) {
    std::vector<nIdLv> levels;
    for (auto& [id, line] : LinesOf(kind)) levels.push_back({id, line.level});
    return kind == PaidWith::Gold ? GoldLines::ToStored(std::move(levels)) : levels;
}

void ResetPointLines() {
    for (auto& [id, line] : charStats.pointLines) MoveTo(PaidWith::Points, line, 1);
}

}  // namespace DataHandler
