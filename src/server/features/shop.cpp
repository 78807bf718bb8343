/*
 * Sells the shop's offers. `Buy` first clears counts whose period is over, then checks the offer,
 * and takes the price last, so nothing is granted or counted before the checks and the payment
 * have succeeded. A player has one row for an offer, which holds the purchases of the current
 * period and the total.
 */
#include "server/features/shop.h"

#include <algorithm>

#include "data/records/answers/shop.h"
#include "data/records/currency.h"
#include "data/rules/shop_rules.h"
#include "server/answers.h"
#include "server/features/guild/guild_records.h"
#include "server/tables/master_tables.h"

namespace {

// Returns whether the purchase would bring nothing new, such as an outfit that the player has.
bool OwnsAll(const Player& player, const dShop& offer) {
    // One reward that is missing, or that can be held more than once, is enough to allow the
    // purchase.
    return std::ranges::all_of(offer.rewards, [&](const nReward& reward) {
        return ShopRules::CanOwnOnlyOne(reward.rewardType) &&
               Owns(player, reward.rewardType, reward.rewardId);
    });
}

eErrorCode CheckPurchase(const Call& call, const dShop& offer, const sShopPlay& bought, int count) {
    const bool isAd = offer.buyingType == GoodsType::Ads;
    if (count < 1 || (isAd && count > 1)) return eErrorCode::INVALID_DATA;
    const bool isOffered = offer.startAt <= call.now && call.now < offer.endAt;
    // Offers for real money are shown, but can't be paid yet.
    if (!isOffered || offer.buyingType == GoodsType::Cash) return eErrorCode::UNABLE_PURCHASE;
    if (call.play().playUser->clearStage < offer.openStage) return eErrorCode::NOT_MATCHED_COND;
    const bool limited = offer.refreshType != eRefreshType::None;
    // Needs counts that were already reset for the current period. With a limit of 5 and 3 bought,
    // 2 are left, so a `count` of 3 is refused.
    if (limited && count > offer.limitCnt - bought.buyCnt) return eErrorCode::UNABLE_PURCHASE;
    if (OwnsAll(call.player(), offer)) return eErrorCode::ALREADY_HAVE;
    return eErrorCode::NONE;
}

}  // namespace

void Shop::ResetOldPurchases(nPlayData& play, DateTime now) {
    // `totalCnt` stays, because it counts over all periods.
    for (sShopPlay& bought : *play.playShop)
        if (bought.refreshAt <= now) bought.buyCnt = 0;
}

Reply<nShopBuyReturn> Shop::Buy(Call& call, const nIdBuyCnt& request) {
    const auto& offers = *call.tables.Data().sysShop;
    const auto offer = std::ranges::find(offers, request.sid, &dShop::id);
    if (offer == offers.end()) return eErrorCode::INVALID_DATA;
    const bool isGuildOffer = offer->shopType == eShopType::Guild;
    if (isGuildOffer && !GuildRecords::MembershipOf(call)) return eErrorCode::GUILD_NO_GUILDJOINED;
    Player& player = call.player();
    ResetOldPurchases(player.play, call.now);
    sShopPlay& bought = FindOrAddRow(player.play.playShop, offer->id);
    const int count = request.buyCnt;
    if (const eErrorCode refusal = CheckPurchase(call, *offer, bought, count); refusal != eErrorCode::NONE)
        return refusal;
    // Converts to `BigInt` before it multiplies, so that a large `count` can't overflow the
    // product.
    const BigInt price = BigInt(offer->buyingCnt) * count;
    // Ads skip the payment, so for them the limit of one per request in `CheckPurchase` matters.
    if (offer->buyingType != GoodsType::Ads && !Pay(player, offer->buyingType, offer->buyingId, price))
        return eErrorCode::NOT_ENOUGH_CURRENCY;

    for (const nReward& reward : offer->rewards)
        Grant(player, reward.rewardType, reward.rewardId, reward.rewardCount * count);
    Grant(player, GoodsType::Currency, Currency::Mileage, BigInt(offer->mileage) * count);
    bought.buyCnt += count;
    bought.totalCnt += count;
    if (isGuildOffer) player.play.playRecordDaily->guildShopUse++;
    bought.refreshAt = ShopRules::RefreshTime(*offer, call.now);
    auto answer = MakeAnswer<nShopBuyReturn>(player);
    answer.playShop = bought;
    return answer;
}
