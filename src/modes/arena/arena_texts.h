#pragma once

#include <string>

#include "data/records/pvp.h"

class Gauge;
class InfoLines;

// Texts and gauges that several screens of the arena show.
namespace ArenaTexts {

std::string TierName(int tierNumber);  // "Silver III"
std::string PointsText(int points);    // "1,425 RP"
// Shows how near the next tier is.
void ShowTierProgress(Gauge& gauge, int points, int tierNumber);
// Lists the bonuses of a tier. If `nextNumber` is another tier, also shows the values of that one.
void ListBonuses(InfoLines& lines, int tierNumber, int nextNumber);

}  // namespace ArenaTexts
