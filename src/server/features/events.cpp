/*
 * Handles the events: quests that open day by day, a shop, a wheel and a seedling that take coins,
 * and a gift that arrives by mail. The three coin events go through CoinEvent, which joins the
 * event's table with the player's state and changes that state in place, so an answer copies it
 * after the last change. Requests that cost coins check everything first, then take the price and
 * grant the goods. Rewards for spins are claimed while the wheel is open, and CollectUnclaimed
 * gathers the rest after it closes.
 */
#include "server/features/events.h"

#include <algorithm>

#include "data/records/answers/events.h"
#include "data/records/answers/quests.h"
#include "data/rules/event_rules.h"
#include "data/rules/goals.h"
#include "data/rules/merged_goods.h"
#include "server/answers.h"
#include "server/features/mail.h"
#include "server/odds.h"
#include "server/tables/master_tables.h"

namespace {

constexpr int SpinRewardClaimed = 1;  // The value of `cond` after a reward for spins was claimed; 0 before.

// An event that is paid with coins, and the player's state in it.
struct CoinEvent {
    const dEventInfo& table;
    // Refers to the player's data, so changes through a CoinEvent are changes to the player, and
    // the object must not outlive the call.
    cEventItem& play;
    int coinType;

    // The moment of `closeAt` no longer belongs to the event. CollectUnclaimed starts at that same
    // moment, so the two never overlap.
    bool IsOpen(DateTime now) const { return table.startAt <= now && now < table.closeAt; }
    const nRewardLimit* FindReward(int id) const {
        const auto reward = std::ranges::find(table.rewards, id, &nRewardLimit::id);
        return reward == table.rewards.end() ? nullptr : &*reward;
    }
    // Can add an entry although it is const, because `play` is a reference. Use the result at
    // once, as adding another entry can move the existing ones.
    nIdBuyCnt& FindOrAddState(int id) const {
        const auto entry = std::ranges::find(play.rewards, id, &nIdBuyCnt::sid);
        return entry == play.rewards.end() ? play.rewards.emplace_back(nIdBuyCnt{.sid = id}) : *entry;
    }
    // Returns whether a reward for a number of spins can be claimed.
    bool CanClaim(const nRewardLimit& reward) const {
        // The state is looked up only if there are enough draws, so rewards out of reach add no
        // entries to the player's data.
        return EventRules::DrawsMade(table, play) >= reward.cnt && FindOrAddState(reward.id).cond == 0;
    }
    // Takes the price of `count` draws, or returns the reason for refusing them.
    eErrorCode PayForDraws(Call& call, int count) const {
        if (!IsOpen(call.now)) return eErrorCode::UNABLE_REWARD;
        if (count < 1 || count > EventRules::MaxDraws) return eErrorCode::BAD_REQUEST_VALIDATION;
        // Payment is the last step, so a refusal for any other reason takes no coins. The price
        // becomes a BigInt before it is multiplied.
        return Pay(call.player(), coinType, 1, BigInt(table.price) * count) ? eErrorCode::NONE
                                                                            : eErrorCode::NOT_ENOUGH_CURRENCY;
    }
};

CoinEvent Exchange(Call& call) {
    return {*call.tables.Data().sysEventTrade, *call.play().playEventTrade, GoodsType::TradeCoin};
}

CoinEvent Wheel(Call& call) {
    return {*call.tables.Data().sysEventRoulette, *call.play().playEventRoulette, GoodsType::RouletteCoin};
}

CoinEvent Seedling(Call& call) {
    return {*call.tables.Data().sysEventRaise, *call.play().playEventRaise, GoodsType::RaiseCoin};
}

// Returns how many of the growth challenge's quests for this day were claimed.
int CountClaimed(Call& call, int day) {
    return int(std::ranges::count_if(*call.tables.Data().sysQuestEvent, [&](const dQuest& quest) {
        const cQuestEvent* state = FindRow(call.play().playQuestEvent, quest.id);
        return quest.day == day && state && state->cond == Goals::Claimed;
    }));
}

// Grants the quest's reward, or returns false if it can't be claimed.
bool ClaimQuestReward(Call& call, int id) {
    nPlayData& play = call.play();
    const auto& quests = *call.tables.Data().sysQuestEvent;
    const auto quest = std::ranges::find(quests, id, &dQuest::id);
    cQuestEvent* state = FindRow(play.playQuestEvent, id);
    // Quests of later days stay closed: on the third day of attendance, a quest of day 4 is
    // refused.
    if (quest == quests.end() || !state || state->cond == Goals::Claimed ||
        quest->day > play.playQuestEventAttend->day)
        return false;
    // The quest for clearing a day counts claimed quests instead of the player's records. It can't
    // count itself, as it isn't claimed yet: with a `condValue` of 5, five other quests of its day
    // must be claimed first.
    const bool met =
        quest->condType == eCondition::EventQuestDayClear
            ? CountClaimed(call, quest->day) >= quest->condValue
            : Goals::TimesMet(nAchievement(*quest, eContentType::EventQuest), Goals::Records::Of(play)) > 0;
    if (!met) return false;
    // This mark makes a repeated id in ClaimQuests fail, and lets a later quest for clearing the
    // day count this one.
    state->cond = Goals::Claimed;
    Grant(call.player(), quest->rewards);
    return true;
}

}  // namespace

Reply<QuestEventReturn> Events::ClaimQuest(Call& call, const nIdLv& request) {
    if (!ClaimQuestReward(call, request.sid)) return eErrorCode::UNABLE_REWARD;
    auto answer = MakeAnswer<QuestEventReturn>(call.player());
    // The row must exist here, because ClaimQuestReward returns false without one.
    answer.playQuestEvent = *FindRow(call.play().playQuestEvent, request.sid);
    return answer;
}

// Claims the requested quests in their order. If one is refused, none is claimed, because a refused request
// saves nothing.
Reply<QuestEventAllReturn> Events::ClaimQuests(Call& call, const nIdCnts& request) {
    if (request.sid.empty()) return eErrorCode::UNABLE_REWARD;
    // The quest for clearing a day can be in the same request as the quests it needs, if its id
    // comes after theirs.
    for (const int id : request.sid)
        if (!ClaimQuestReward(call, id)) return eErrorCode::UNABLE_REWARD;
    auto answer = MakeAnswer<QuestEventAllReturn>(call.player());
    // Sends the states of all the player's event quests, not just of those claimed now.
    answer.playQuestEvents = *call.play().playQuestEvent;
    return answer;
}

Reply<EventServerReturn> Events::Trade(Call& call, const nIdBuyCnt& request) {
    const CoinEvent event = Exchange(call);
    const nRewardLimit* offer = event.FindReward(request.sid);
    if (!offer || request.buyCnt < 1) return eErrorCode::BAD_REQUEST_VALIDATION;
    // Checks the limit for the whole amount: if 3 purchases remain, a request for 4 is refused and
    // doesn't buy 3.
    if (!event.IsOpen(call.now) || request.buyCnt > EventRules::RemainingPurchases(event.play, *offer))
        return eErrorCode::UNABLE_PURCHASE;
    if (!Pay(call.player(), event.coinType, 1, BigInt(offer->price) * request.buyCnt))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    event.FindOrAddState(offer->id).buyCnt += request.buyCnt;
    nGoods bought(*offer);
    // Buying 4 times an offer of 50 costs four prices and grants 200 as a single entry.
    bought.propertyCount = bought.propertyCount * request.buyCnt;
    auto answer = GrantAndAnswer<EventServerReturn>(call.player(), std::vector{bought});
    answer.playEventTrade = event.play;
    return answer;
}

// The answer names the prize of each spin.
Reply<EventServerReturn> Events::Spin(Call& call) {
    const CoinEvent event = Wheel(call);
    // Takes the price of all spins at once, before the first prize is drawn.
    if (const eErrorCode refusal = event.PayForDraws(call, call.pathNumber); refusal != eErrorCode::NONE)
        return refusal;
    // Has one weight for each prize, in the order of the table. RollNumber counts from 1, so its
    // result less 1 is the index of the prize.
    std::vector<int> odds;
    for (const nRewardLimit& prize : event.table.props) odds.push_back(prize.prop);
    std::vector<nGoods> won;
    for (int spin = 0; spin < call.pathNumber; spin++)
        won.emplace_back(event.table.props.at(size_t(RollNumber(odds, call.random) - 1)));
    auto answer = GrantAndAnswer<EventServerReturn>(call.player(), std::move(won));
    answer.playEventRoulette = event.play;
    return answer;
}

Reply<EventServerReturn> Events::ClaimSpinReward(Call& call, const nIdBuyCnt& request) {
    const CoinEvent event = Wheel(call);
    const nRewardLimit* reward = event.FindReward(request.sid);
    if (!reward) return eErrorCode::BAD_REQUEST_VALIDATION;
    // "event6" is the wheel's title. The mail with unclaimed rewards has it as its header.
    if (!event.IsOpen(call.now) || !event.CanClaim(*reward)) return Mail::ClaimError(call, "event6");
    // CanClaim demands 0 here, so this mark prevents a second claim.
    event.FindOrAddState(reward->id).cond = SpinRewardClaimed;
    auto answer = GrantAndAnswer<EventServerReturn>(call.player(), std::vector{nGoods(*reward)});
    answer.playEventRoulette = event.play;
    return answer;
}

// Each watering draws one of the gifts that are left.
Reply<EventServerReturn> Events::WaterSeedling(Call& call) {
    const CoinEvent event = Seedling(call);
    // Asking for more draws than there are gifts is refused before payment, so the loop below
    // doesn't run out of gifts. A number below 1 is left for PayForDraws to refuse.
    if (call.pathNumber > EventRules::RemainingGifts(event.table, event.play))
        return eErrorCode::UNABLE_REWARD;
    if (const eErrorCode refusal = event.PayForDraws(call, call.pathNumber); refusal != eErrorCode::NONE)
        return refusal;
    std::vector<nGoods> won;
    for (int draw = 0; draw < call.pathNumber; draw++) {
        // Weighs the gifts anew for each draw, because the draw before has used one up. If 2 and 1
        // are left and the second gift is drawn, the next weights are 2 and 0.
        std::vector<int> remaining;
        for (const nRewardLimit& gift : event.table.rewards)
            remaining.push_back(EventRules::RemainingGifts(event.play, gift));
        const nRewardLimit& gift = event.table.rewards.at(size_t(RollNumber(remaining, call.random) - 1));
        event.FindOrAddState(gift.id).cnt++;
        won.emplace_back(gift);
    }
    auto answer = GrantAndAnswer<EventServerReturn>(call.player(), std::move(won));
    answer.playEventRaise = event.play;
    return answer;
}

Reply<EventRewardReturn> Events::ClaimGift(Call& call, const nIdLv&) {
    const dRewardEvent& gift = *call.tables.Data().sysEventReward;
    cRewardEvent& play = *call.play().playEventReward;
    // `play.sid` holds the id of the last claimed gift, so the same gift is refused, but a later
    // one with another id can be claimed.
    if (play.sid == gift.id || call.now < gift.startAt || gift.endAt <= call.now)
        return eErrorCode::UNABLE_REWARD;
    play.sid = gift.id;
    // The rewards go out by mail, so the answer has only the state of the event and no goods.
    Mail::Send(call.player(), "mail_from_team", "event_open", gift.rewards, call.now);
    return EventRewardReturn{play};
}

// Marks the rewards as claimed while it collects them. The caller must hand out what it gets,
// because a second call doesn't return these rewards again.
std::vector<nGoods> Events::CollectUnclaimed(Player& player, const MasterTables& tables, DateTime now) {
    const dEventInfo& wheel = *tables.Data().sysEventRoulette;
    cEventItem& play = *player.play.playEventRoulette;
    std::vector<nGoods> unclaimed;
    // Until the wheel closes, the player can still claim in person. A state with another `sid`
    // belongs to a different wheel, so its draws don't count for this one.
    if (now < wheel.closeAt || play.sid != wheel.id) return unclaimed;
    const CoinEvent event{wheel, play, GoodsType::RouletteCoin};
    for (const nRewardLimit& reward : wheel.rewards)
        if (event.CanClaim(reward)) {
            event.FindOrAddState(reward.id).cond = SpinRewardClaimed;
            MergedGoods::Add(unclaimed, nGoods(reward));
        }
    return unclaimed;
}
