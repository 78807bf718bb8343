#include "data/store/char_stats.h"

#include <cmath>

#include "data/store/buff_mgr.h"
#include "data/store/goods.h"
#include "data/store/load_rows.h"
#include "data/store/player.h"

namespace DataHandler {

namespace {

// The price of every thousandth level: `first` times `rate` (in millionths) to the power of the level.
std::vector<BigInt> PricesByThousands(const BigInt& first, int rate, int maxLevel) {
    std::vector<BigInt> prices;
    for (int level = 0; level / 1000 < maxLevel / 1000; level += 1000) {
        const double power = std::pow(double(rate) / dConst::RateMax, level) * dConst::RateMax;
        if (!std::isfinite(power)) break;
        prices.push_back(first * BigInt(power) / dConst::RateMaxBi);
    }
    return prices;
}

BigInt Interval(const std::vector<BigInt>& prices, int level) {
    const auto entry = static_cast<size_t>(level / 1000);
    return entry < prices.size() ? prices[entry] : 0;
}

int LevelOf(const dCharStat* stat) {
    return stat ? stat->level : 0;
}

void LoadLevels(OrderedMap<int, dCharStat>& stats, const std::vector<nIdLv>& levels) {
    for (auto& entry : levels)
        if (dCharStat* stat = stats.Find(entry.sid)) stat->level = entry.lv;
}

}  // namespace

void LoadCharStats(std::vector<dCharStat> datas) {
    ReplaceRows(charStats.dicCharStat, datas);
}

void LoadCharLvPoints(std::vector<dCharStat> datas) {
    ReplaceRows(charStats.dicCharLvPoint, datas);
}

void LoadCharStatsPlay(const std::vector<nIdLv>& levels) {
    LoadLevels(charStats.dicCharStat, levels);
}

void LoadCharLvPointsPlay(const std::vector<nIdLv>& levels) {
    LoadLevels(charStats.dicCharLvPoint, levels);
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
    return charStats.dicCharStat;
}

const dCharStat* GetCharStat(int key) {
    return charStats.dicCharStat.Find(key);
}

int GetCharStatLevel(int key) {
    return LevelOf(GetCharStat(key));
}

bool LvUpCharStatMulti(int key, int ilevel, int cost, int nextStat) {
    if (!GetCharStat(key) || Goods->gold < cost) return false;
    LvUpCharStatServer(key, ilevel, cost, nextStat);
    return true;
}

void LvUpCharStatServer(int key, int ilevel, const BigInt& biprice, int nextStat) {
    dCharStat* stat = charStats.dicCharStat.Find(key);
    if (!stat) return;
    SubGold(biprice);
    stat->level = ilevel;
    BuffMgr::Instance.ChangeCharStat(stat->abilityType, nextStat, true);
}

int GetCharStatUnlockID(int unlockType) {
    switch (static_cast<eEffectType>(unlockType)) {
        case eEffectType::HpBase: return 2;
        case eEffectType::CrtRate: return 3;
        default: return 1;
    }
}

BigInt CalcCharLvUpPriceAccum1(int curlevel, int addlevel, double buyingCntInc, const BigInt& buyingCnt) {
    if (addlevel < 1) return buyingCnt;
    const double r = buyingCntInc;
    const double factors =
        r == 1 ? addlevel : (std::pow(r, curlevel + addlevel - 1) - std::pow(r, curlevel - 1)) * r / (r - 1);
    return buyingCnt * BigInt(factors * 100) / 100;
}

const OrderedMap<int, dCharStat>& GetCharLvPoints() {
    return charStats.dicCharLvPoint;
}

const dCharStat* GetCharLvPoint(int key) {
    return charStats.dicCharLvPoint.Find(key);
}

int GetCharLvPointLevel(int key) {
    return LevelOf(GetCharLvPoint(key));
}

bool LvUpCharLvPointMulti(int key, int ilevel, int cost, int nextStat) {
    if (!GetCharLvPoint(key) || Goods->point < cost) return false;
    SubLvPoint(cost);
    LvUpCharPointServer(key, ilevel, cost, nextStat);
    return true;
}

void LvUpCharPointServer(int key, int ilevel, int, int nextStat) {
    dCharStat* stat = charStats.dicCharLvPoint.Find(key);
    if (!stat) return;
    stat->level = ilevel;
    BuffMgr::Instance.ChangeCharLvPoint(stat->abilityType, nextStat, true);
}

void AllResetLvPoint() {
    for (auto& [id, stat] : charStats.dicCharLvPoint) stat.level = 1;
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
