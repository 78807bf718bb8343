#pragma once

#include "data/records/events.h"

// What client and server both go by in events that are played with coins.
namespace EventRules {

constexpr int ChallengeDays = 7;  // of tasks, for the days on which a player comes
constexpr int MostDraws = 30;     // by one request: spins of the wheel, or times that the seedling is watered

int DrawsMade(const dEventInfo& event, const cEventItem& play);
int Payable(const dEventInfo& event, const cEventItem& play);  // draws

// The player's entry for a reward of the event; an empty one where the server knows none yet.
nIdBuyCnt Taken(const cEventItem& play, const nRewardLimit& reward);
int LeftToBuy(const cEventItem& play, const nRewardLimit& offer);
int LeftInPot(const cEventItem& play, const nRewardLimit& gift);
int LeftInPot(const dEventInfo& event, const cEventItem& play);  // of all gifts

}  // namespace EventRules
