#pragma once

#include <string>

// The game's notifications: one that calls the player back when the next day begins, and push messages that
// arrive during play.
namespace Reminders {

void Start();
void Plan();    // the player leaves; at most one is pending, and only as the settings allow
void Cancel();  // the player is back
void ShowNow(std::string title, std::string text);

}  // namespace Reminders
