/*
 * Turns the trade event's rewards into offer cards and sells them for the event's coins. Draw
 * builds or resizes the list, the list calls ShowOffer for a card, and a tap on its buy button
 * goes through Trade to the server. What is left of an offer is worked out afresh from the shared
 * trade state, which the answer to a purchase replaces. The event's row and state must both be
 * there before any of this runs.
 */
#include "liveops/events/exchange_panel.h"

#include <algorithm>

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/events.h"
#include "data/records/api.h"
#include "data/rules/event_rules.h"
#include "engine/ui/binder.h"
#include "session/buy.h"
#include "session/claim.h"
#include "store/derived/texts.h"
#include "store/families/events.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/offer_card.h"
#include "ui/plan/plan_screen.h"

using namespace DataHandler;

namespace {

nGoods PriceOf(const nRewardLimit& offer) {
    return {GoodsType::TradeCoin, 1, offer.price};
}

// A price equal to the player's coins still passes: with 30 coins, an offer for 30 can be traded
// and one for 31 cannot.
bool CanTrade(const nRewardLimit& offer) {
    const cEventItem& state = *events.trade.state;
    return offer.price <= state.item && EventRules::RemainingPurchases(state, offer) > 0;
}

}  // namespace

void ExchangePanel::Bind(Binder& bind) {
    EventPanel::Bind(bind);
    bind.Part(Path("offers"), list_);
}

void ExchangePanel::Draw() {
    const int count = int(events.trade.row->rewards.size());
    if (list_->Count() > 0)
        list_->SetCount(count);  // Keeps the list's position, also after the screen was closed.
    else
        list_->Show<OfferCard>(count, [this](OfferCard& card, int n) { ShowOffer(card, n); });
}

void ExchangePanel::ShowOffer(OfferCard& card, int index) {
    const nRewardLimit& offer = events.trade.row->rewards[index];
    const int remaining = EventRules::RemainingPurchases(*events.trade.state, offer);
    // Captures a copy of the offer, so a later tap does not depend on the row that the card was
    // drawn from.
    card.onBuy = [this, offer] { Trade(offer); };
    card.Show({.name = FormatString::GetGoodsName(offer.rewardType, offer.rewardId),
               .goods = {nGoods(offer)},
               .period = LocalizationText::GetText("shopperiod2"),  // "Event"
               .remaining = remaining,
               .limit = offer.limitCnt,
               .price = PriceOf(offer),
               .soldOut = remaining <= 0});
}

void ExchangePanel::Trade(const nRewardLimit& offer) {
    const Sale sale{.goods = {nGoods(offer)},
                    .price = PriceOf(offer),
                    .remaining = EventRules::RemainingPurchases(*events.trade.state, offer),
                    .endAt = events.trade.row->closeAt};
    Buy(screen_, sale, [this, id = offer.id](int count) {
        // Without a new state in the answer, the stored one stays as it is.
        Claim(screen_, Api::TradeEvent, {.sid = id, .buyCnt = count}, [](const EventServerReturn& answer) {
            if (answer.playEventTrade) SetEventState(GoodsType::TradeCoin, *answer.playEventTrade);
            return answer.result;
        });
    });
}

// From closeAt on there is no badge, even if coins are left.
bool ExchangePanel::HasBadge() const {
    const dEventInfo& event = *events.trade.row;
    return TimeUtils::Now() < event.closeAt && std::ranges::any_of(event.rewards, CanTrade);
}
