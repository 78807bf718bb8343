#pragma once

#include <string>

#include "data/records/pvp.h"

class Gauge;
class Lines;

// Texts and gauges that several screens of the arena show.
namespace ArenaTexts {

std::string Tier(int tierNumber);  // "Silver III"
std::string Points(int points);    // "1,425 RP"
// Shows how near the next tier is.
void ShowWay(Gauge& gauge, int points, int tierNumber);
// Lists the bonuses of a tier. If `nextNumber` is another tier, it adds the values there.
void ListBonuses(Lines& lines, int tierNumber, int nextNumber);

}  // namespace ArenaTexts
