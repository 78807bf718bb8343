#pragma once

#include <string>

// Names of robots and their versions.
namespace RobotTexts {

std::string Name(int kind);
std::string LabName(int kind);                     // "Tinbot Lab", as players call its dungeon.
std::string VersionNeeded(int kind, int version);  // "Tinbot Ver.4 needed"
std::string NextVersionNeeded();  // Names the version that the next level of the robot lab gives.

}  // namespace RobotTexts
