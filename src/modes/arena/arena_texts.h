#pragma once

#include <string>

// Texts that several screens of the arena show.
namespace ArenaTexts {

std::string TierName(int tierNumber);  // "Silver III"
std::string PointsText(int points);    // "1,425 RP"

}  // namespace ArenaTexts
