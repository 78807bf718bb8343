/*
 * Keeps the shop's rows by id and, for each section, a list of ids in display order. LoadShop
 * fills both, then LoadShopPlay adds the player's purchases and sorts the sections, so it has to
 * come second. After that BuyShop and ResetShop keep the purchase counts up to date. A refreshAt
 * of DateTime::Max() means that no reset is due.
 */
#include "data/store/shop.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/store/rows.h"

namespace DataHandler {

namespace {

// Sorts one section's ids by what `orderOf` makes of their rows; a section without a list is left
// alone. Rows with equal keys keep their order.
void Sort(eShopType type, auto orderOf) {
    if (auto* ids = shop.shopIdList.Find(type))
        std::stable_sort(ids->begin(), ids->end(), [&](int a, int b) {
            // Both finds are dereferenced unchecked, so each id in a list must have its row.
            // LoadShop keeps to this by storing the row right after listing its id.
            return orderOf(*shop.shopRows.Find(a)) < orderOf(*shop.shopRows.Find(b));
        });
}

}  // namespace

void LoadShop(std::vector<dShop> rows) {
    for (auto& row : rows) {
        if (row.rewards.empty()) continue;
        row.refreshAt = DateTime::Max();
        // Read now, because the row is moved away below.
        const int id = row.id;
        auto* list = shop.shopIdList.Find(row.shopType);
        // Tested before the row is stored, so loading the same id again replaces its row without
        // listing it twice. A row whose section has no list is stored but not listed.
        if (list && !shop.shopRows.Contains(id)) list->push_back(id);
        shop.shopRows.Set(id, std::move(row));
    }
}

void LoadShopPlay(const std::vector<sShopPlay>& entries) {
    const DateTime now = TimeUtils::Now();
    for (auto& entry : entries) {
        dShop* row = shop.shopRows.Find(entry.sid);
        if (!row) continue;
        // The period ended while the player was away: the count starts again at 0, but totalCnt is
        // taken over either way.
        const bool over = entry.refreshAt <= now;
        row->buyCnt = over ? 0 : entry.buyCnt;
        row->refreshAt = over ? DateTime::Max() : entry.refreshAt;
        row->totalCnt = entry.totalCnt;
    }
    using enum eShopType;
    for (auto type : {Dia, CostumeCloth, CostumeWeapon, General, Mileage, Arcade, Guild})
        SortShopIdsOrder(type);
    // These sections move sold-out rows to the end, so they need the purchase counts set above.
    for (auto type : {Event, SpecialPack, CostumePack}) SortShopIdsOrderLimit(type);
}

const std::vector<int>& GetShopIds(eShopType shoptype) {
    return RowOf(shop.shopIdList, shoptype, "shop section");
}

const dShop* GetShop(int key) {
    return shop.shopRows.Find(key);
}

const dShop* GetShopByIndex(eShopType shoptype, int index) {
    const int* id = RowAt(GetShopIds(shoptype), index);
    return id ? GetShop(*id) : nullptr;
}

void SortShopIdsOrder(eShopType shoptype) {
    Sort(shoptype, [](const dShop& row) { return row.sortOrder; });
}

void SortShopIdsOrderLimit(eShopType shoptype) {
    // Pairs compare the first part first, and false comes before true: a row with sortOrder 9 that
    // can still be bought, (false, 9), stands before a sold-out one, (true, 1).
    Sort(shoptype, [](const dShop& row) { return std::pair(row.buyCnt >= row.limitCnt, row.sortOrder); });
}

void BuyShop(int key, int ibuycnt, int itotalcnt, DateTime refreshtime) {
    dShop* row = shop.shopRows.Find(key);
    if (!row) return;
    // Rows of type None or Account don't refresh, so the time passed in is ignored for them.
    const bool refreshes =
        row->refreshType != eRefreshType::None && row->refreshType != eRefreshType::Account;
    row->buyCnt = ibuycnt;
    row->totalCnt = itotalcnt;
    row->refreshAt = refreshes ? refreshtime : DateTime::Max();
    using enum eShopType;
    // An event row can change its place only by reaching its limit, so its section is sorted just
    // then.
    if (row->shopType == SpecialPack || row->shopType == CostumePack ||
        (row->shopType == Event && ibuycnt >= row->limitCnt))
        SortShopIdsOrderLimit(row->shopType);
}

void ResetShop() {
    const DateTime now = TimeUtils::Now();
    for (auto& [id, row] : shop.shopRows)
        if (row.refreshAt <= now) {
            row.buyCnt = 0;
            // Without this the row would stay due and its count would be cleared again on every
            // call, even after a new purchase.
            row.refreshAt = DateTime::Max();
        }
}

std::string GetShopPrice(int key, int icount) {
    constexpr int unknownPrice = 9999;
    const dShop* row = GetShop(key);
    if (!row) return FormatString::TextPriceCash(unknownPrice);
    // Multiplied in 64 bits, since the product of two ints may not fit an int.
    const int price = ToCount(int64_t(icount) * row->buyingCnt);
    if (row->buyingType == cGoods::TAds) return LocalizationText::GetText("adbuff_playad");
    if (row->buyingType != cGoods::TCash) return FormatString::TextInt(price);
    // The platform's own price text comes first. Without the hook, a product id or an answer, the
    // table's price is shown.
    const std::string text =
        platformPrice && !row->productId.empty() ? platformPrice(row->productId) : std::string();
    return text.empty() ? FormatString::TextPriceCash(price) : text;
}

}  // namespace DataHandler
