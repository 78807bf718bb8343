/*
 * Sells goods in two steps. BuyOffer turns a row of the shop table into a Sale and a `send`
 * callback; Buy then settles how the player pays and calls `send` with the count. An advertisement
 * pays for exactly one purchase, while other accepted prices go through a popup. The shop's
 * counters change when the answer to the request arrives, not when the player confirms.
 */
#include "session/buy.h"

#include <algorithm>

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/shop.h"
#include "data/records/api.h"
#include "data/records/shop.h"
#include "session/claim.h"
#include "session/services/rewarded_ad.h"
#include "store/families/goods.h"
#include "store/families/shop.h"
#include "ui/plan/offer_card.h"
#include "ui/popups/item_buy_popup.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/game_screen.h"

namespace {

// Returns how many purchases are left, or fewer if the player can't pay for all of them. Free goods are taken
// one at a time.
int MaxPurchaseCount(const Sale& sale) {
    const auto& [type, id, price] = sale.price;
    constexpr int unlimited = 999;
    const int remaining = sale.remaining.value_or(unlimited);
    // Also keeps a price of zero out of the division below.
    if (price <= 0) return std::min(remaining, 1);
    // With 2500 owned and a price of 300, 8 are payable; if 5 remain, the result is 5. ToInt only
    // sees values below `remaining`, so a huge balance can't overflow.
    const BigInt payable = DataHandler::GetGoodsCount(type, id) / price;
    return payable < remaining ? payable.ToInt() : remaining;
}

void ConfirmPurchase(GameScreen& screen, const Sale& sale, std::function<void(int count)> send) {
    Purchase purchase{.goods = sale.goods, .price = sale.price, .packName = sale.packName};
    // The upper end is at least 1, even if the player can't afford one, so that the range is never
    // empty.
    if (sale.remaining != 1) purchase.countRange = CountRange{1, std::max(MaxPurchaseCount(sale), 1), 1};
    // The popup can outlast the screen, and `send` may hold a plain reference to it, as BuyOffer's
    // does.
    purchase.onConfirm = [caller = Ref<GameScreen>(&screen), send = std::move(send)](int count) {
        if (caller) send(count);
    };
    ItemBuyPopup::Open(std::move(purchase), {.title = LocalizationText::GetText("shopbuyt"),
                                             .noText = LocalizationText::GetText("all_cancel")});
}

}  // namespace

Routine Buy(GameScreen& screen, Sale sale, std::function<void(int count)> send) {
    if (screen.IsBusy()) co_return;
    if (sale.endAt <= TimeUtils::Now()) {
        MessagePopup::OpenByKey("error_nobuyshop");
    } else if (sale.price.propertyType == GoodsType::Cash) {
        Toast::OpenByKey("error_buyfail");
    } else if (sale.price.propertyType != GoodsType::Ads) {
        ConfirmPurchase(screen, sale, std::move(send));
    } else {
        Hold watching = screen.KeepBusy();
        const AdResult ad = co_await RewardedAd::Watch(AdPlacement::Shop);
        // Must come before `send`, because Claim returns at once while the screen is busy.
        watching.Release();
        if (ad == AdResult::Watched) send(1);
    }
}

Routine BuyOffer(GameScreen& screen, int offerId, std::function<void()> onBought) {
    const dShop* row = DataHandler::GetShop(offerId);
    if (!row) return {};
    Sale sale{
        .goods = nGoods::ParseReward(row->rewards), .price = Offer::Of(*row).price, .endAt = row->endAt};
    // Without a refresh type, the row's limit is ignored and `remaining` stays empty.
    if (row->refreshType != eRefreshType::None) sale.remaining = row->limitCnt - row->buyCnt;
    if (sale.goods.size() > 1) sale.packName = LocalizationText::GetText("shop" + std::to_string(offerId));
    std::vector<nGoods> newGoods = sale.goods;
    // Checked before the request, because afterwards the goods just bought would count as owned
    // too.
    std::erase_if(newGoods, DataHandler::OwnsPermanently);
    const auto send = [&screen, offerId, onBought = std::move(onBought),
                       goods = std::move(newGoods)](int count) {
        const auto onAnswer = [goods, count, onBought](const nShopBuyReturn& answer) {
            const auto& play = answer.playShop;
            // Without this record, no counters change, `onBought` isn't called and no popup opens.
            if (!play) return std::vector<nGoods>();
            DataHandler::BuyShop(play->sid, play->buyCnt, play->totalCnt, play->refreshAt);
            if (onBought) onBought();
            std::vector<nGoods> received = goods;
            // Three purchases of 10 show 30, but the removal of ads isn't multiplied.
            for (nGoods& item : received)
                if (item.propertyType != GoodsType::AdsRemove) item.propertyCount *= count;
            return received;
        };
        Claim(screen, Api::BuyOffer, nIdBuyCnt{.sid = offerId, .buyCnt = count}, onAnswer, {},
              "error_buyfail");
    };
    return Buy(screen, std::move(sale), send);
}
