#pragma once

#include "data/records/events.h"

// The rules for events, which client and server share.
namespace EventRules {

// Days of the growth challenge. Only days on which the player signs in count.
constexpr int ChallengeDays = 7;
// The spins of the wheel, or waterings of the seedling, in one request.
constexpr int MaxDraws = 30;

int DrawsMade(const dEventInfo& event, const cEventItem& state);
// Returns how many draws the player can pay for.
int AffordableDraws(const dEventInfo& event, const cEventItem& state);

// Returns what the player has got of a reward of the event: see cEventItem::rewards.
nIdBuyCnt FindClaims(const cEventItem& state, const nRewardLimit& reward);
int RemainingPurchases(const cEventItem& state, const nRewardLimit& offer);
// Returns how many gifts of this kind the seedling still has for the player.
int RemainingGifts(const cEventItem& state, const nRewardLimit& gift);
int RemainingGifts(const dEventInfo& event, const cEventItem& state);  // Adds up all gifts.

}  // namespace EventRules
