/*
 * Holds the stat lines bought with gold and with level points, and the price tables for every
 * thousandth level. The lines must be loaded before their levels, and PutGoldInterval1000 needs
 * the gold lines and Const, since it works the tables out from them. A purchase first checks that
 * the line exists and can be paid for, then stores the new level and reports the change to
 * StatTotals.
 */
#include "data/store/char_stats.h"

#include <cmath>

#include "data/store/goods.h"
#include "data/store/load_rows.h"
#include "data/store/player.h"
#include "data/store/stat_totals.h"

namespace DataHandler {

namespace {

// The price of every thousandth level: `first` times `rate` (in millionths) to the power of the level.
std::vector<BigInt> PricesByThousands(const BigInt& first, int rate, int maxLevel) {
    std::vector<BigInt> prices;
    // Entry i belongs to level 1000 * i. A maxLevel of 3500 gives entries for 0, 1000 and 2000;
    // below 1000 the list stays empty.
    for (int level = 0; level / 1000 < maxLevel / 1000; level += 1000) {
        // Scaled up before it becomes a whole number, so the fraction survives: a rate of
        // 1,001,000 gives about 2.7169 at level 1000, and a first price of 100 becomes 271, not
        // 200.
        const double power = std::pow(double(rate) / dConst::RateMax, level) * dConst::RateMax;
        // Far enough up the power overflows a double to infinity, which no whole number can hold,
        // so the list ends early.
        if (!std::isfinite(power)) break;
        prices.push_back(first * BigInt(power) / dConst::RateMaxBi);
    }
    return prices;
}

BigInt Interval(const std::vector<BigInt>& prices, int level) {
    // Level 2500 reads entry 2; a level past the end of the list gives 0.
    const auto entry = static_cast<size_t>(level / 1000);
    return entry < prices.size() ? prices[entry] : 0;
}

int LevelOf(const dCharStat* stat) {
    return stat ? stat->level : 0;
}

void LoadLevels(OrderedMap<int, dCharStat>& stats, const std::vector<nIdLv>& levels) {
    // Ids without a line are skipped, and a line without an entry keeps its level.
    for (auto& entry : levels)
        if (dCharStat* stat = stats.Find(entry.sid)) stat->level = entry.lv;
}

}  // namespace

void LoadCharStats(std::vector<dCharStat> datas) {
    ReplaceRows(charStats.goldLines, datas);
}

void LoadCharLevelPoints(std::vector<dCharStat> datas) {
    ReplaceRows(charStats.pointLines, datas);
}

void LoadCharStatsPlay(const std::vector<nIdLv>& levels) {
    LoadLevels(charStats.goldLines, levels);
}

void LoadCharLevelPointsPlay(const std::vector<nIdLv>& levels) {
    LoadLevels(charStats.pointLines, levels);
}

void PutGoldInterval1000() {
    auto prices = [](int line) {
        const dCharStat* stat = GetCharStat(line);
        return stat ? PricesByThousands(stat->buyingCount, stat->buyingCntInc, stat->maxLv)
                    : std::vector<BigInt>();
    };
    charStats.goldAtkLevel1000Interval = prices(static_cast<int>(eGoldEnhanceType::Atk));
    charStats.goldHPLevel1000Interval = prices(static_cast<int>(eGoldEnhanceType::Hp));
    charStats.exp1000Interval =
        PricesByThousands(Const->playerLvExp, Const->playerLvExpInc, Const->playerMaxLv);
}

const OrderedMap<int, dCharStat>& GetCharStats() {
    return charStats.goldLines;
}

const dCharStat* GetCharStat(int key) {
    return charStats.goldLines.Find(key);
}

int GetCharStatLevel(int key) {
    return LevelOf(GetCharStat(key));
}

bool LevelUpCharStatMulti(int key, int ilevel, int cost, int nextStat) {
    if (!GetCharStat(key) || Goods->gold < cost) return false;
    LevelUpCharStatServer(key, ilevel, cost, nextStat);
    return true;
}

void LevelUpCharStatServer(int key, int ilevel, const BigInt& biprice, int nextStat) {
    dCharStat* stat = charStats.goldLines.Find(key);
    if (!stat) return;
    // Comes after the check for the line, so an unknown key costs nothing. Whether the gold
    // suffices is not checked here but in LevelUpCharStatMulti.
    SubGold(biprice);
    stat->level = ilevel;
    StatTotals::Instance.ChangeCharStat(stat->abilityType, nextStat, true);
}

int GetCharStatUnlockID(int unlockType) {
    switch (static_cast<eEffectType>(unlockType)) {
        case eEffectType::HpBase: return 2;
        case eEffectType::CrtRate: return 3;
        default: return 1;
    }
}

BigInt CalcCharLevelUpPriceAccum1(int curlevel, int addlevel, double buyingCntInc, const BigInt& buyingCnt) {
    if (addlevel < 1) return buyingCnt;
    const double r = buyingCntInc;
    // Sum of r^curlevel up to r^(curlevel + addlevel - 1). From level 1, two levels at r = 2 give
    // (4 - 1) * 2 / 1 = 6, which is 2 + 4. With r = 1 the formula would divide by zero, and each
    // level counts 1.
    const double factors =
        r == 1 ? addlevel : (std::pow(r, curlevel + addlevel - 1) - std::pow(r, curlevel - 1)) * r / (r - 1);
    // Keeps two decimals of the factor through the whole-number product.
    return buyingCnt * BigInt(factors * 100) / 100;
}

const OrderedMap<int, dCharStat>& GetCharLevelPoints() {
    return charStats.pointLines;
}

const dCharStat* GetCharLevelPoint(int key) {
    return charStats.pointLines.Find(key);
}

int GetCharLevelPointLevel(int key) {
    return LevelOf(GetCharLevelPoint(key));
}

bool LevelUpCharLevelPointMulti(int key, int ilevel, int cost, int nextStat) {
    if (!GetCharLevelPoint(key) || Goods->point < cost) return false;
    // Paid here because LevelUpCharPointServer ignores its price, unlike its counterpart for gold.
    SubLevelPoint(cost);
    LevelUpCharPointServer(key, ilevel, cost, nextStat);
    return true;
}

void LevelUpCharPointServer(int key, int ilevel, int, int nextStat) {
    dCharStat* stat = charStats.pointLines.Find(key);
    if (!stat) return;
    stat->level = ilevel;
    StatTotals::Instance.ChangeCharLevelPoint(stat->abilityType, nextStat, true);
}

void AllResetLevelPoint() {
    // Back to 1, the level a line starts from. Neither the points nor StatTotals are touched.
    for (auto& [id, stat] : charStats.pointLines) stat.level = 1;
}

BigInt GetGoldLevelInterval(int level) {
    return Interval(charStats.goldAtkLevel1000Interval, level);
}

BigInt GetHpLevelInterval(int level) {
    return Interval(charStats.goldHPLevel1000Interval, level);
}

BigInt PlayerLevelInterval(int level) {
    return Interval(charStats.exp1000Interval, level);
}

}  // namespace DataHandler
