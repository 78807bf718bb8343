#pragma once

#include <string>

#include "data/records/pvp.h"

class Gauge;
class Lines;

// What the arena's screens write alike.
namespace ArenaTexts {

std::string Tier(int tier);                        // "Silver III"
std::string Points(int points);                    // "1,425 RP"
void ShowWay(Gauge& gauge, int points, int tier);  // to the next tier
// The bonuses of a tier. With another one they show it as the next.
void ListBonuses(Lines& lines, int tier, int next);

}  // namespace ArenaTexts
