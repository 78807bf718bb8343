/*
 * Lets the player start a boost by watching an advertisement, raise a boost's level through the
 * server, or buy the offer that removes advertisements. Bind connects each card's callbacks to
 * WatchAd and LevelUp. When one of these succeeds, it changes the store and calls Refresh, which
 * draws the cards again from there.
 */
#include "liveops/boosts/ad_buffs_screen.h"

#include "assets/sounds.h"
#include "battle/battle_manager.h"
#include "data/records/api.h"
#include "data/rules/boost_rules.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "liveops/boosts/boost_card.h"
#include "session/buy.h"
#include "session/net/request.h"
#include "session/services/rewarded_ad.h"
#include "store/families/boosts.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/shop.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(AdBuffsScreen)

using namespace DataHandler;

namespace {

constexpr float OfferHeight = 118;  // Added to the cards' height if there is no offer.
constexpr int BoostCount = int(BoostRules::Boosts.size());

// Returns the offer that removes advertisements, or null if the shop has none.
const dShop* FindAdRemoval() {
    // Looks at the first reward of each pack alone, so a pack must have at least one.
    for (const int id : GetShopIds(eShopType::SpecialPack))
        if (const dShop* offer = GetShop(id); offer->rewards.front().rewardType == GoodsType::AdsRemove)
            return offer;
    return nullptr;
}

}  // namespace

void AdBuffsScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("window/hint", hint_);
    bind.Part("window/cards", cardRow_);
    // Keeps the size from before the first Refresh. Refresh computes from this value, so repeated
    // calls don't add OfferHeight again and again.
    cardRowSize_ = cardRow_->GetPlacement().size;
    bind.Parts("window/cards", cards_);
    bind.Part("window/offer", offer_);
    bind.Part("window/offer/buy", buy_);
    bind.On("BuyRemoval", [this](const HandlerValue&) {
        ButtonSound::Play();
        // Looks for the offer again at the tap, because the shop may have changed since the last
        // Refresh.
        if (const dShop* removal = FindAdRemoval()) BuyOffer(*this, removal->id);
    });
    // The callbacks copy `boost`, so each card keeps its own index while the counter goes on.
    for (int boost = 0; BoostCard * card : cards_) {
        card->onWatchAd = [this, boost] { WatchAd(boost); };
        card->onLevelUp = [this, boost] { LevelUp(boost); };
        ++boost;
    }
}

bool AdBuffsScreen::ConfirmOpen(const ScreenArguments&) {
    return BattleManager::Type() == eBattleType::Stage;
}

void AdBuffsScreen::Opened(const ScreenArguments&) {
    AddRecord(eCondition::OpenAdbuff, 1);
    Refresh();
}

bool AdBuffsScreen::HasBadge() const {
    for (int boost = 0; boost < BoostCount; ++boost)
        if (CanLevelUpBoost(boost)) return true;
    return false;
}

void AdBuffsScreen::Refresh() {
    if (!IsOpen()) return;
    // Stays null for a player who has removed advertisements. A null offer hides the offer's part
    // and gives its height to the cards.
    const dShop* removal = PlayData->adRemove ? nullptr : FindAdRemoval();
    hint_->SetKey(PlayData->adRemove ? "adbuff_img_describe" : "adbuff_adbuff_effect");
    offer_->SetActive(removal);
    cardRow_->SetSize(removal ? cardRowSize_ : cardRowSize_ + Vec2{0, OfferHeight});
    if (removal) buy_->SetPrice(nGoods(removal->buyingType, removal->buyingId, removal->buyingCnt));
    for (int boost = 0; boost < BoostCount; ++boost) cards_.at(size_t(boost))->Show(boost);
}

Routine AdBuffsScreen::WatchAd(int boost) {
    if (IsBusy()) co_return;
    // Keeps the screen busy during the advertisement, so a second tap ends at the check above.
    Hold watching = KeepBusy();
    const AdResult ad = co_await RewardedAd::Watch(AdPlacement::Buff);
    // Comes before the check of the result, so an advertisement that wasn't watched to the end
    // frees the screen too.
    watching.Release();
    if (ad != AdResult::Watched) co_return;
    StartBoost(boost);
    Refresh();
}

// Shows the new level when the server has confirmed it.
Routine AdBuffsScreen::LevelUp(int boost) {
    if (IsBusy()) co_return;
    Request request(*this);
    // Raises the level in a copy. If the request fails, the store still holds the old level and
    // nothing has to be undone.
    cAdBuffLevel levels = *boosts.state;
    // `level` is a pointer to a member, so the same line serves each boost.
    ++(levels.*BoostRules::Boosts.at(size_t(boost)).level);
    const auto answer = co_await request.Send(Api::RaiseBoost, nAdBuffReturn{levels});
    if (!answer || !answer->playBuff) co_return;
    // Stores the server's state and not the copy that was sent.
    SetBoostState(*answer->playBuff);
    Sounds::PlayInterface(SoundName::ReinforceSuccess);
    Bursts::Play(Bursts::Large, *cards_.at(size_t(boost))->object);
    request.Finish();
    Refresh();
}
