#pragma once

#include "data/records/events.h"

// The rules for events with coins, which client and server share.
namespace EventRules {

constexpr int ChallengeDays = 7;  // Days with tasks. Only days on which the player signs in count.
constexpr int MostDraws = 30;     // The spins of the wheel, or waterings of the seedling, in one request.

int DrawsMade(const dEventInfo& event, const cEventItem& state);
int Payable(const dEventInfo& event, const cEventItem& state);  // The draws that the player can pay for.

// Returns how often the player has claimed a reward of the event.
nIdBuyCnt Taken(const cEventItem& state, const nRewardLimit& reward);
int LeftToBuy(const cEventItem& state, const nRewardLimit& offer);
int LeftInPot(const cEventItem& state, const nRewardLimit& gift);
int LeftInPot(const dEventInfo& event, const cEventItem& state);  // Adds up all gifts.

}  // namespace EventRules
