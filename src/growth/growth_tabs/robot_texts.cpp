/*
 * Builds robot names and unlock hints from localized texts, some of whose keys end in the robot's
 * number, as in robot_name2 for kind 2.
 */
#include "growth/growth_tabs/robot_texts.h"

#include "core/localization_text.h"
#include "engine/base/text.h"
#include "store/families/dungeons.h"
#include "store/families/robots.h"

namespace RobotTexts {

std::string Name(int kind) {
    return LocalizationText::GetText("robot_name" + std::to_string(kind));
}

std::string LabName(int kind) {
    return LocalizationText::GetText("robot_dungeon" + std::to_string(kind));
}

std::string VersionNeeded(int kind, int version) {
    return Name(kind) + " " + Text::Format(LocalizationText::GetText("guardian_awaken_lock"), version);
}

// A robot at version 3 gives a hint for version 4, and one without a stored state gives version 1.
std::string NextVersionNeeded() {
    const int kind = DataHandler::GetNextRobotDungeonLevel().robot;
    const cPlayRobot* robot = DataHandler::GetRobotState(kind);
    return VersionNeeded(kind, robot ? robot->lv + 1 : 1);
}

}  // namespace RobotTexts
