#include "growth/growth_tabs/robot_texts.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "store/families/dungeons.h"
#include "store/families/robots.h"

namespace RobotTexts {

namespace {

int NextVersionNumber(int kind) {
    const cPlayRobot* robot = DataHandler::GetPlayRobot(kind);
    return robot ? robot->lv + 1 : 1;
}

}  // namespace

std::string Name(int kind) {
    return LocalizationText::GetText("robot_name" + std::to_string(kind));
}

std::string LabName(int kind) {
    return LocalizationText::GetText("robot_dungeon" + std::to_string(kind));
}

std::string NextVersion() {
    const int kind = DataHandler::GetNextRobotDungeonLevel().robot;
    return Name(kind) + " " + FormatString::TextVersion(NextVersionNumber(kind));
}

std::string VersionNeeded(int kind, int version) {
    return Name(kind) + " " + Text::Format(LocalizationText::GetText("guardian_awaken_lock"), version);
}

std::string NextVersionNeeded() {
    const int kind = DataHandler::GetNextRobotDungeonLevel().robot;
    return VersionNeeded(kind, NextVersionNumber(kind));
}

}  // namespace RobotTexts
