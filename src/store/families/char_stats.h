#pragma once

#include <vector>

#include "data/records/char_stats.h"
#include "data/records/common_records.h"

// The hero's stats that the player levels up with gold or with level points. The device owns their levels,
// gold and level points: all are written to one file, and sent to the server in one save.
namespace DataHandler {

enum class PaidWith { Gold, Points };

struct CharStatState {
    OrderedMap<int, dCharStat> goldStats;  // Keys are ids, from 1.
    OrderedMap<int, dCharStat> pointStats;
};
extern CharStatState charStats;

void LoadGoldStatTable(std::vector<dCharStat> rows);
void LoadPointStatTable(std::vector<dCharStat> rows);
void SetGoldStatLevels(const std::vector<nIdLv>& levels);
void SetPointStatLevels(const std::vector<nIdLv>& levels);

const dCharStat* GetGoldStat(int id);
const dCharStat* GetPointStat(int id);
int GetGoldStatLevel(int id);
int GetPointStatLevel(int id);
bool IsGoldStatUnlocked(const dCharStat& stat);
bool IsPointStatUnlocked(const dCharStat& stat);
int64_t GetStatValue(const dCharStat& stat, int level);
// Returns the price of `count` levels after `level`.
BigInt GetGoldPrice(eEffectType type, int level, int count);

// Return the price that the master tables give for a level of the attack, the health or the player. The game
// charges other prices: see GetGoldPrice and GetExpForNextLevel. The level is first rounded down to a full
// thousand. Return 0 if the highest level is below the next full thousand.
BigInt GetGoldLevelInterval(int level);
BigInt GetHealthLevelInterval(int level);
BigInt GetPlayerLevelInterval(int level);  // The price in experience.

// Buys `count` levels. Returns false if the stat is locked or has fewer levels left, or if the player can't
// pay.
bool BuyStatLevels(PaidWith payment, int id, int count);
// Lowers a stat to a level, and gives the player the price of the removed levels back.
void RefundStatLevelsAbove(PaidWith payment, int id, int level);
// Lowers all stats that cost level points to level 1, and gives the player the points back.
void ResetPointStats();
std::vector<nIdLv> GetStatLevels(PaidWith payment);  // Returns the levels in their saved form.

}  // namespace DataHandler
