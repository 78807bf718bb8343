/*
 * Derives the draws, purchases and gifts that a player has left from an event's table and the
 * player's counters, which FindClaims matches by reward id.
 */
#include "data/rules/event_rules.h"

#include <algorithm>

int EventRules::DrawsMade(const dEventInfo& event, const cEventItem& state) {
    // Rounds down: 25 used items at a price of 10 are 2 draws. The check avoids a division by
    // zero.
    return event.price > 0 ? state.itemUsed / event.price : 0;
}

int EventRules::AffordableDraws(const dEventInfo& event, const cEventItem& state) {
    return event.price > 0 ? state.item / event.price : 0;
}

nIdBuyCnt EventRules::FindClaims(const cEventItem& state, const nRewardLimit& reward) {
    const auto entry = std::ranges::find(state.rewards, reward.id, &nIdBuyCnt::sid);
    return entry == state.rewards.end() ? nIdBuyCnt{.sid = reward.id} : *entry;
}

int EventRules::RemainingPurchases(const cEventItem& state, const nRewardLimit& offer) {
    // Purchases count `buyCnt` against `limitCnt`, while gifts count `cnt` against `cnt`.
    return std::max(offer.limitCnt - FindClaims(state, offer).buyCnt, 0);
}

int EventRules::RemainingGifts(const cEventItem& state, const nRewardLimit& gift) {
    return std::max(gift.cnt - FindClaims(state, gift).cnt, 0);
}

int EventRules::RemainingGifts(const dEventInfo& event, const cEventItem& state) {
    int remaining = 0;
    // Each kind adds at least 0, so one with more claims than gifts takes nothing from the others.
    for (const nRewardLimit& gift : event.rewards) remaining += RemainingGifts(state, gift);
    return remaining;
}
