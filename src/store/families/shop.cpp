/*
 * Keeps the offers in one map and the display order as lists of ids per section, so an offer and
 * its purchase counts are stored once. LoadShopTable fills both, SetShopStates adds the player's
 * counts and sorts the lists, and BuyShop and ResetShop keep the counts current. A refreshAt of
 * DateTime::Max() means that no period is running, and a period that ends exactly now counts as
 * over.
 */
#include "store/families/shop.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "store/families/player.h"
#include "store/families/wardrobe.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

void SortSection(eShopType section, auto sortKey) {
    if (auto* ids = shop.sections.Find(section))
        std::stable_sort(ids->begin(), ids->end(), [&](int a, int b) {
            // The results of Find are used without a check, so an id may only be in a list while
            // its offer exists.
            return sortKey(*shop.offers.Find(a)) < sortKey(*shop.offers.Find(b));
        });
}

}  // namespace

void LoadShopTable(std::vector<dShop> rows) {
    for (auto& row : rows) {
        if (row.rewards.empty()) continue;
        row.refreshAt = DateTime::Max();
        const int id = row.id;
        auto* list = shop.sections.Find(row.shopType);
        // Checked before the offer is stored, so that loading the table again doesn't list an id
        // twice.
        if (list && !shop.offers.Contains(id)) list->push_back(id);
        shop.offers.Set(id, std::move(row));
    }
}

void SetShopStates(const std::vector<sShopPlay>& entries) {
    const DateTime now = TimeUtils::Now();
    for (auto& entry : entries) {
        dShop* row = shop.offers.Find(entry.sid);
        if (!row) continue;
        const bool periodHasEnded = entry.refreshAt <= now;
        row->buyCnt = periodHasEnded ? 0 : entry.buyCnt;
        row->refreshAt = periodHasEnded ? DateTime::Max() : entry.refreshAt;
        // The total isn't bound to the period, so it is stored even if buyCnt went back to 0.
        row->totalCnt = entry.totalCnt;
    }
    using enum eShopType;
    for (auto type : {Dia, CostumeCloth, CostumeWeapon, General, Mileage, Arcade, Guild})
        SortShopIdsOrder(type);
    for (auto type : {Event, SpecialPack, CostumePack}) SortShopIdsOrderLimit(type);
}

const std::vector<int>& GetShopIds(eShopType section) {
    return RowOf(shop.sections, section, "shop section");
}

const dShop* GetShop(int id) {
    return shop.offers.Find(id);
}

void SortShopIdsOrder(eShopType section) {
    SortSection(section, [](const dShop& row) { return row.sortOrder; });
}

void SortShopIdsOrderLimit(eShopType section) {
    // Pairs compare the flag first: an open offer with sortOrder 9 comes before a sold-out one
    // with sortOrder 1.
    SortSection(section, [](const dShop& row) { return std::pair(IsSoldOut(row), row.sortOrder); });
}

void BuyShop(int id, int boughtInPeriod, int boughtInTotal, DateTime refreshAt) {
    dShop* row = shop.offers.Find(id);
    if (!row) return;
    // Offers of the types None and Account have no period here: their count is kept, and the given
    // refreshAt is ignored.
    const bool refreshes =
        row->refreshType != eRefreshType::None && row->refreshType != eRefreshType::Account;
    // The period in which the purchase counts may have ended before the answer arrived.
    const bool periodHasEnded = refreshes && refreshAt <= TimeUtils::Now();
    row->buyCnt = periodHasEnded ? 0 : boughtInPeriod;
    row->totalCnt = boughtInTotal;
    row->refreshAt = refreshes && !periodHasEnded ? refreshAt : DateTime::Max();
    using enum eShopType;
    if (row->shopType == SpecialPack || row->shopType == CostumePack ||
        (row->shopType == Event && row->buyCnt >= row->limitCnt))
        SortShopIdsOrderLimit(row->shopType);
}

void ResetShop() {
    const DateTime now = TimeUtils::Now();
    for (auto& [id, row] : shop.offers)
        if (row.refreshAt <= now) {
            row.buyCnt = 0;
            row.refreshAt = DateTime::Max();
        }
}

std::string GetShopPrice(int id, int purchases) {
    constexpr int unknownPrice = 9999;  // Cents.
    const dShop* row = GetShop(id);
    if (!row) return FormatString::TextPriceCash(unknownPrice);
    // Multiplied in 64 bits, because 50,000 purchases at 50,000 each make 2,500,000,000, more than
    // a 32-bit int can hold.
    const int price = ClampToInt(int64_t(purchases) * row->buyingCnt);
    if (row->buyingType == GoodsType::Ads) return LocalizationText::GetText("adbuff_playad");
    if (row->buyingType != GoodsType::Cash) return FormatString::TextInt(price);
    // Calling an empty std::function throws, so it is tested first. An empty text leads to the
    // offer's own price below.
    const std::string text =
        getPlatformPrice && !row->productId.empty() ? getPlatformPrice(row->productId) : std::string();
    return text.empty() ? FormatString::TextPriceCash(price) : text;
}

bool OwnsPermanently(const nGoods& goods) {
    switch (goods.propertyType) {
        case GoodsType::Outfit: return wardrobe.outfits.Has(goods.propertyId);
        case GoodsType::WeaponSkin: return wardrobe.weaponSkins.Has(goods.propertyId);
        case GoodsType::AdsRemove: return PlayData->adRemove;
        default: return false;
    }
}

bool IsSoldOut(const dShop& offer) {
    // An offer of type None has no limit by count. One of type Account has, although its count
    // doesn't start over with a period.
    if (offer.refreshType != eRefreshType::None && offer.buyCnt >= offer.limitCnt) return true;
    const auto owned = [](const nReward& reward) { return OwnsPermanently(nGoods(reward)); };
    // all_of is true for an empty list, so an offer without rewards needs the extra test.
    return !offer.rewards.empty() && std::ranges::all_of(offer.rewards, owned);
}

}  // namespace DataHandler
