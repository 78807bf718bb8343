#include "data/rules/event_rules.h"

#include <algorithm>

int EventRules::DrawsMade(const dEventInfo& event, const cEventItem& play) {
    return event.price > 0 ? play.itemUsed / event.price : 0;
}

int EventRules::Payable(const dEventInfo& event, const cEventItem& play) {
    return event.price > 0 ? play.item / event.price : 0;
}

nIdBuyCnt EventRules::Taken(const cEventItem& play, const nRewardLimit& reward) {
    const auto entry = std::ranges::find(play.rewards, reward.id, &nIdBuyCnt::sid);
    return entry == play.rewards.end() ? nIdBuyCnt{.sid = reward.id} : *entry;
}

int EventRules::LeftToBuy(const cEventItem& play, const nRewardLimit& offer) {
    return std::max(offer.limitCnt - Taken(play, offer).buyCnt, 0);
}

int EventRules::LeftInPot(const cEventItem& play, const nRewardLimit& gift) {
    return std::max(gift.cnt - Taken(play, gift).cnt, 0);
}

int EventRules::LeftInPot(const dEventInfo& event, const cEventItem& play) {
    int left = 0;
    for (const nRewardLimit& gift : event.rewards) left += LeftInPot(play, gift);
    return left;
}
