/*
 * Builds the default offers of the shop and the matching purchase rows. Both use ids that count
 * from 1, and a purchase row finds its offer by that id.
 */
#include "data/records/shop.h"

#include "data/records/currency.h"

std::vector<dShop> dShop::BuiltIn() {
    struct Price {
        int type, id, count, mileage;
    };
    // Money is counted in cents, so 9999 means 99.99.
    static constexpr Price money = {GoodsType::Cash, 0, 9999, 99},
                           gems = {GoodsType::Currency, Currency::Gems, 33333, 0},
                           mileage = {GoodsType::Currency, Currency::Mileage, 9999, 0};
    // Indexed by the value of eShopType, from Event (0) to Mileage (7), so the order matters and
    // the loop below must not run past the eight entries.
    static constexpr Price prices[] = {money, money, money, money, gems, gems, gems, mileage};
    std::vector<dShop> rows;
    for (int section = 0; section < 8; section++)
        for (int j = 0; j < 5; j++) {
            auto& price = prices[section];
            int id = section + 1;  // All offers of a section share it, so the store keeps only the last one.
            // The first offer of Dia (section 3) has the type Ads instead of Cash, but keeps the
            // count 9999 and the mileage 99. Within a section, the reward grows from 100 to 500.
            rows.push_back(
                {.id = id,
                 .sortOrder = id,
                 .path = std::to_string(id),
                 .productId = std::to_string(id),
                 .refreshType = eRefreshType::Account,
                 .refreshValue = 1,
                 .limitCnt = 10,
                 .shopType = static_cast<eShopType>(section),
                 .buyingType = section == int(eShopType::Dia) && j == 0 ? GoodsType::Ads : price.type,
                 .buyingId = price.id,
                 .buyingCnt = price.count,
                 .mileage = price.mileage,
                 .rewards = {{GoodsType::Currency, Currency::BoughtGems, 100 * (j + 1)}},
                 .endAt = DateTime::Max()});
        }
    return rows;
}

std::vector<sShopPlay> sShopPlay::BuiltIn() {
    std::vector<sShopPlay> rows;
    // Ids above 8 have no offer, and the store ignores them.
    for (int id = 1; id <= 40; id++) rows.push_back({.sid = id, .refreshAt = DateTime::Max()});
    return rows;
}
