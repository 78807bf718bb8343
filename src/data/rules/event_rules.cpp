#include "data/rules/event_rules.h"

#include <algorithm>

int EventRules::DrawsMade(const dEventInfo& event, const cEventItem& state) {
    return event.price > 0 ? state.itemUsed / event.price : 0;
}

int EventRules::Payable(const dEventInfo& event, const cEventItem& state) {
    return event.price > 0 ? state.item / event.price : 0;
}

nIdBuyCnt EventRules::Taken(const cEventItem& state, const nRewardLimit& reward) {
    const auto entry = std::ranges::find(state.rewards, reward.id, &nIdBuyCnt::sid);
    return entry == state.rewards.end() ? nIdBuyCnt{.sid = reward.id} : *entry;
}

int EventRules::LeftToBuy(const cEventItem& state, const nRewardLimit& offer) {
    return std::max(offer.limitCnt - Taken(state, offer).buyCnt, 0);
}

int EventRules::LeftInPot(const cEventItem& state, const nRewardLimit& gift) {
    return std::max(gift.cnt - Taken(state, gift).cnt, 0);
}

int EventRules::LeftInPot(const dEventInfo& event, const cEventItem& state) {
    int remaining = 0;
    for (const nRewardLimit& gift : event.rewards) remaining += LeftInPot(state, gift);
    return remaining;
}
