#pragma once

#include <string>

class Label;

// What the screens of Horde Night write alike.
namespace NightTexts {

std::string Grade(int grade);               // "B+"; a dash where there is none
void ShowBest(Label& grade, Label& kills);  // of all nights
std::string Map(int map);                   // "Moonlit Beach"

}  // namespace NightTexts
