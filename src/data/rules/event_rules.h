#pragma once

#include "data/records/events.h"

// The rules for events, which client and server share.
namespace EventRules {

// Days of the growth challenge. Only days on which the player signs in count.
constexpr int ChallengeDays = 7;
// The most draws in one request. A draw is a spin of the roulette or a watering of the seedling.
constexpr int MaxDraws = 30;

int DrawsMade(const dEventInfo& event, const cEventItem& state);
// Returns how many draws the player can pay for.
int AffordableDraws(const dEventInfo& event, const cEventItem& state);

// Returns the player's entry for a reward in `state.rewards`, or an empty one if there is none.
nIdBuyCnt FindClaims(const cEventItem& state, const nRewardLimit& reward);
int RemainingPurchases(const cEventItem& state, const nRewardLimit& offer);
// Returns how many gifts of this kind the seedling still has for the player.
int RemainingGifts(const cEventItem& state, const nRewardLimit& gift);
int RemainingGifts(const dEventInfo& event, const cEventItem& state);  // Adds up all gifts.

}  // namespace EventRules
