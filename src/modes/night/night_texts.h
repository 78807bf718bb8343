#pragma once

#include <string>

class Label;

// Texts that several screens of Horde Night show.
namespace NightTexts {

std::string Grade(int gradeNumber);  // "B+", or a dash for 0.
void ShowBest(Label& grade, Label& kills);
std::string Map(int mapNumber);  // "Moonlit Beach"

}  // namespace NightTexts
