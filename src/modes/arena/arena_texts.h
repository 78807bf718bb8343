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
void ShowBonuses(InfoLines& lines, int tierNumber);

}  // namespace ArenaTexts
