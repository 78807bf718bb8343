#pragma once

// The boosts that advertisements give, by their places in BoostRules::All. Their state is events.adBuffs.
namespace DataHandler {

bool BoostRuns(int boost);
void StartBoost(int boost);  // a film was watched: its time begins anew
void PassBoostSecond();      // of play; without advertisements all of them run on and on
bool BoostCanRise(int boost);

}  // namespace DataHandler
