#pragma once

#include <vector>

#include "data/records/char_stats.h"
#include "data/records/shapes.h"

// The hero's stats that are bought with gold and with level points, in lines. The device owns their levels as
// it owns what they cost: both are kept in one file, and go to the server with one save.
namespace DataHandler {

enum class PaidWith { Gold, Points };

struct CharStatState {
    OrderedMap<int, dCharStat> goldLines;  // from 1
    OrderedMap<int, dCharStat> pointLines;
};
extern CharStatState charStats;

void LoadGoldLines(std::vector<dCharStat> rows);
void LoadPointLines(std::vector<dCharStat> rows);
void LoadGoldLevels(const std::vector<nIdLv>& levels);
void LoadPointLevels(const std::vector<nIdLv>& levels);

const dCharStat* GetGoldLine(int id);
const dCharStat* GetPointLine(int id);
int GetGoldLineLevel(int id);
int GetPointLineLevel(int id);
bool IsGoldLineOpen(const dCharStat& line);
bool IsPointLineOpen(const dCharStat& line);
int64_t LineValue(const dCharStat& line, int level);
BigInt GoldPrice(eEffectType type, int level, int count);       // of `count` levels from `level` on
int GetAffordableLevels(PaidWith kind, const dCharStat& line);  // up to its best

// What a level costs by its line's first price and growth, at the last full thousand of levels; 0 where the
// line ends before the next one.
BigInt GetGoldLevelInterval(int level);    // of the attack's line
BigInt GetHealthLevelInterval(int level);  // of the health's line
BigInt GetPlayerLevelInterval(int level);  // in experience

// Buys `count` levels. Returns false if the line is closed or ends before, or if the player can't pay.
bool BuyLevels(PaidWith kind, int id, int count);
void TakeBackLevels(PaidWith kind, int id, int level);  // back to that level, with the price returned
void ResetPointLines();                                 // every line to level 1, and their points back
std::vector<nIdLv> GetLevels(PaidWith kind);            // of all lines, as they are saved

}  // namespace DataHandler
