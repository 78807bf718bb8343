/*
 * Enter reads the ids of the guild's offers, and Draw builds the cards from them while the list is
 * empty, later changing only the count.
 */
#include "social/guild/shop_panel.h"

#include "engine/ui/binder.h"
#include "session/buy.h"
#include "store/families/conditions.h"
#include "store/families/shop.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/offer_card.h"
#include "ui/plan/plan_screen.h"

using namespace DataHandler;

void ShopPanel::Bind(Binder& bind) {
    bind.Part("sheet/shop/offers", list_);
}

void ShopPanel::Enter(eMoveType) {
    offerIds_ = GetShopIds(eShopType::Guild);
}

void ShopPanel::Draw() {
    const int count = int(offerIds_.size());
    if (list_->Count() > 0) return list_->SetCount(count);  // Keeps the list's position.
    list_->Show<OfferCard>(count, [this](OfferCard& card, int index) {
        // The id is copied into the purchase callback, so a tap buys the offer this card was
        // filled with, whatever offerIds_ holds by then.
        const int id = offerIds_.at(size_t(index));
        card.onBuy = [this, id] {
            // Guild quests count each purchase once, whatever its amount.
            BuyOffer(screen_, id, [] { AddRecord(eCondition::GuildShop, 1); });
        };
        card.Show(Offer::Of(*GetShop(id)));
    });
}
