#include "store/families/char_stats.h"

#include <cmath>
#include <utility>

#include "data/rules/gold_stat_levels.h"
#include "store/changes.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/load_rows.h"

namespace DataHandler {

namespace {

// The level after `level` costs square x level^2 / 100 + linear x level + base.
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

OrderedMap<int, dCharStat>& StatsOf(PaidWith payment) {
    return payment == PaidWith::Gold ? charStats.goldStats : charStats.pointStats;
}

int LevelOf(const dCharStat* stat) {
    return stat ? stat->level : 0;
}

void SetLevels(PaidWith payment, const std::vector<nIdLv>& levels) {
    for (auto& entry : levels)
        if (dCharStat* stat = StatsOf(payment).Find(entry.sid)) stat->level = entry.lv;
}

// Changes a stat's level. The player pays for added levels, and gets the price of removed ones back.
void ChangeLevel(PaidWith payment, dCharStat& stat, int level) {
    const int before = std::exchange(stat.level, level);
    if (payment == PaidWith::Gold && stat.id == int(eGoldEnhanceType::Atk))
        AddRecord(eCondition::EnhanceGoldAtk, level - before);
    if (payment == PaidWith::Gold && stat.id == int(eGoldEnhanceType::Hp))
        AddRecord(eCondition::EnhanceGoldHp, level - before);
    RefreshStrength();
    if (payment == PaidWith::Points)
        AddLevelPoints(before - level);
    else  // One of the two prices is 0, because its count is negative.
        SpendGold(GetGoldPrice(stat.abilityType, before, level - before) -
                  GetGoldPrice(stat.abilityType, level, before - level));
}

// Returns the price that the master tables give for a level, which is first rounded down to a full thousand.
// The game charges other prices: see GetGoldPrice and GetExpForNextLevel.
BigInt PriceAtFullThousand(int level, int lastLevel, const BigInt& first, int growth) {
    constexpr int thousand = 1000;
    constexpr double fullRate = 1'000'000;
    const int thousands = level / thousand;
    if (level < 0 || thousands >= lastLevel / thousand) return 0;
    return first * BigInt(std::pow(growth / fullRate, thousands * thousand) * fullRate) / BigInt(fullRate);
}

BigInt GoldPriceAtFullThousand(eGoldEnhanceType type, int level) {
    const dCharStat* stat = GetGoldStat(int(type));
    return stat ? PriceAtFullThousand(level, stat->maxLv, stat->buyingCount, stat->buyingCntInc) : 0;
}

}  // namespace

void LoadGoldStatTable(std::vector<dCharStat> rows) {
    ReplaceRows(charStats.goldStats, rows);
}

void LoadPointStatTable(std::vector<dCharStat> rows) {
    ReplaceRows(charStats.pointStats, rows);
}

void SetGoldStatLevels(const std::vector<nIdLv>& levels) {
    SetLevels(PaidWith::Gold, GoldStatLevels::FromStored(levels));
}

void SetPointStatLevels(const std::vector<nIdLv>& levels) {
    SetLevels(PaidWith::Points, levels);
}

const dCharStat* GetGoldStat(int id) {
    return charStats.goldStats.Find(id);
}

const dCharStat* GetPointStat(int id) {
    return charStats.pointStats.Find(id);
}

int GetGoldStatLevel(int id) {
    return LevelOf(GetGoldStat(id));
}

int GetPointStatLevel(int id) {
    return LevelOf(GetPointStat(id));
}

// A stat is unlocked by the level of another one, whose id is `condType`. One that was leveled up before
// stays unlocked, even if its condition has changed.
bool IsGoldStatUnlocked(const dCharStat& stat) {
    return stat.condType == 0 || stat.level > 1 || GetGoldStatLevel(stat.condType) >= stat.condValue;
}

bool IsPointStatUnlocked(const dCharStat& stat) {
    return PlayData->playerLv >= stat.condValue;
}

int64_t GetStatValue(const dCharStat& stat, int level) {
    return stat.abilityValue + int64_t(stat.abilityValueInc) * level;
}

BigInt GetGoldPrice(eEffectType type, int level, int count) {
    // The sum is added up in 64 bits, which is faster, and moved to the big number before it can overflow.
    // One level costs less than this limit.
    constexpr int64_t limit = 1'000'000'000'000'000'000;
    const Price& price = PriceOf(type);
    BigInt sum;
    int64_t smallSum = 0;
    for (int i = 0; i < count; i++) {
        smallSum += PriceAt(price, level + i);
        if (smallSum > limit) {
            sum += smallSum;
            smallSum = 0;
        }
    }
    return sum + smallSum;
}

BigInt GetGoldLevelInterval(int level) {
    return GoldPriceAtFullThousand(eGoldEnhanceType::Atk, level);
}

BigInt GetHealthLevelInterval(int level) {
    return GoldPriceAtFullThousand(eGoldEnhanceType::Hp, level);
}

BigInt GetPlayerLevelInterval(int level) {
    return PriceAtFullThousand(level, Const->playerMaxLv, Const->playerLvExp, Const->playerLvExpInc);
}

bool BuyStatLevels(PaidWith payment, int id, int count) {
    dCharStat* stat = StatsOf(payment).Find(id);
    if (!stat || count < 1 || count > stat->maxLv - stat->level) return false;
    const bool canBuy =
        payment == PaidWith::Gold
            ? IsGoldStatUnlocked(*stat) && Goods->gold >= GetGoldPrice(stat->abilityType, stat->level, count)
            : IsPointStatUnlocked(*stat) && Goods->point >= count;
    if (canBuy) ChangeLevel(payment, *stat, stat->level + count);
    return canBuy;
}

void RefundStatLevelsAbove(PaidWith payment, int id, int level) {
    dCharStat* stat = StatsOf(payment).Find(id);
    if (stat && level <= stat->level) ChangeLevel(payment, *stat, level);
}

std::vector<nIdLv> GetStatLevels(PaidWith payment) {
    std::vector<nIdLv> levels;
    for (auto& [id, stat] : StatsOf(payment)) levels.push_back({id, stat.level});
    return payment == PaidWith::Gold ? GoldStatLevels::ToStored(std::move(levels)) : levels;
}

void ResetPointStats() {
    for (auto& [id, stat] : charStats.pointStats) ChangeLevel(PaidWith::Points, stat, 1);
}

}  // namespace DataHandler
