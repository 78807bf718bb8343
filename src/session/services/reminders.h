#pragma once

#include <string>

// The game's notifications: one when the next day begins, if the player isn't playing, and push messages that
// arrive during play.
namespace Reminders {

void Start();
// Schedules the notification of the next day, if the settings allow it. It replaces an earlier one.
void Schedule();
void Cancel();
void ShowNow(std::string title, std::string text);

}  // namespace Reminders
