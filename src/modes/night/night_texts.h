#pragma once

#include <string>

// Texts that several screens of Horde Night show.
namespace NightTexts {

std::string GradeName(int gradeNumber);  // "B+", or a dash for 0.
std::string MapName(int mapNumber);      // "Moonlit Beach"

}  // namespace NightTexts
