#pragma once

#include <vector>

#include "data/records/char_stats.h"
#include "data/records/shapes.h"

// The hero's stats that are bought with gold and with level points, in lines. The device owns their levels as
// it owns what they cost: both are kept in one file, and the server is only told.
namespace DataHandler {

enum class PaidWith { Gold, Points };

struct CharStatState {
    OrderedMap<int, dCharStat> goldLines;  // from 1
    OrderedMap<int, dCharStat> pointLines;
    std::array<OrderedMap<int, int>, 2>
        serverLevels;         // by PaidWith: line -> what the server is known to have
    bool resetAsked = false;  // and not answered
};
extern CharStatState charStats;

void LoadGoldLines(std::vector<dCharStat> rows);
void LoadPointLines(std::vector<dCharStat> rows);
void NoteServerLevels(PaidWith kind, const std::vector<nIdLv>& levels);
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

// Pays for so many levels. False where the line is closed or ends before, or the player is short of the
// price.
bool BuyLevels(PaidWith kind, int id, int count);
void ConfirmLevel(PaidWith kind, int id, int level);  // the server has answered that it holds this level
void TakeBackLevels(PaidWith kind, int id,
                    int level);  // it hasn't: back to that level, with the price returned
std::vector<nIdEnhance> GetUnconfirmedLevels(PaidWith kind);  // which the next save tells the server

// Before the reset is sent: where its answer is lost, the next start finds out whether it took place.
void NotePointResetAsked();
void ResetPointLines();  // every line to level 1, and their points back

}  // namespace DataHandler
