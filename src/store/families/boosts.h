#pragma once

// The boosts that the player gets for watching advertisements. They are named by their index in
// BoostRules::Boosts, and their state is events.boosts.
namespace DataHandler {

bool IsBoostRunning(int boost);
void StartBoost(int boost);  // Sets the remaining time to the full duration.
// Takes a second from the time of each running boost, and adds it to the boost's experience. If the player
// has bought the removal of advertisements, all boosts always run.
void AdvanceBoostsOneSecond();
bool CanLevelUpBoost(int boost);

}  // namespace DataHandler
