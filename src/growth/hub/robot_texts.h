#pragma once

#include <string>

// How robots and their versions are named.
namespace RobotTexts {

std::string Name(int kind);
std::string LabOf(int kind);                // "Tinbot Lab"
std::string NextVersion();                  // "Tinbot Ver.4": what the next trial brings
std::string Needed(int kind, int version);  // "Tinbot Ver.4 needed"
std::string NextVersionNeeded();

}  // namespace RobotTexts
