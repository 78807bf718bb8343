/*
 * Declares the shared state of the bought stats and the calls that load, read and raise them. Gold
 * lines and point lines have the same shape but separate maps, so a key means a different line in
 * each. Load the lines, then their levels.
 */
#pragma once

#include <vector>

#include "data/records/char_stats.h"

// The hero's stats that are bought with gold and with level points.
namespace DataHandler {

struct CharStatState {
    OrderedMap<int, dCharStat> goldLines;          // for gold, from 1
    OrderedMap<int, dCharStat> pointLines;         // for level points, from 1
    // Indexed by level / 1000 and filled by PutGoldInterval1000; empty until then.
    std::vector<BigInt> goldAtkLevel1000Interval;  // values at every thousandth level
    std::vector<BigInt> goldHPLevel1000Interval;
    std::vector<BigInt> exp1000Interval;
};
extern CharStatState charStats;

void LoadCharStats(std::vector<dCharStat> datas);
inline void LoadLocalCharStats(std::vector<dCharStat> datas) {
    LoadCharStats(std::move(datas));
}
void LoadCharLevelPoints(std::vector<dCharStat> datas);
void LoadCharStatsPlay(const std::vector<nIdLv>& levels);
void LoadCharLevelPointsPlay(const std::vector<nIdLv>& levels);
void PutGoldInterval1000();

const OrderedMap<int, dCharStat>& GetCharStats();
const dCharStat* GetCharStat(int key);
int GetCharStatLevel(int key);
// The level passed in is the new one, not the number of levels to add; false means that nothing
// was changed.
bool LevelUpCharStatMulti(int key, int ilevel, int cost, int nextStat);
void LevelUpCharStatServer(int key, int ilevel, const BigInt& biprice, int nextStat);
int GetCharStatUnlockID(int unlockType);
// The price of addlevel levels together, from curlevel on.
BigInt CalcCharLevelUpPriceAccum1(int curlevel, int addlevel, double buyingCntInc, const BigInt& buyingCnt);

const OrderedMap<int, dCharStat>& GetCharLevelPoints();
const dCharStat* GetCharLevelPoint(int key);
int GetCharLevelPointLevel(int key);
bool LevelUpCharLevelPointMulti(int key, int ilevel, int cost, int nextStat);
// iprice is not used; the caller takes the points.
void LevelUpCharPointServer(int key, int ilevel, int iprice, int nextStat);
void AllResetLevelPoint();

BigInt GetGoldLevelInterval(int level);
BigInt GetHpLevelInterval(int level);
BigInt PlayerLevelInterval(int level);

}  // namespace DataHandler
