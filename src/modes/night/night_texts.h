#pragma once

#include <string>

class Label;

// Texts that several screens of Horde Night show.
namespace NightTexts {

std::string GradeName(int gradeNumber);  // "B+", or a dash for 0.
void ShowBestNight(Label& grade, Label& kills);
std::string MapName(int mapNumber);  // "Moonlit Beach"

}  // namespace NightTexts
