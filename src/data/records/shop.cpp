#include "data/records/shop.h"

#include "data/records/currency.h"

std::vector<dShop> dShop::BuiltIn() {
    struct Price {
        int type, id, count, mileage;
    };
    static constexpr Price money = {1, 0, 9999, 99}, goods = {GoodsType::Currency, Currency::Gems, 33333, 0},
                           mileage = {GoodsType::Currency, Currency::Mileage, 9999, 0};
    static constexpr Price prices[] = {money, money, money, money, goods, goods, goods, mileage};
    std::vector<dShop> rows;
    for (int group = 0; group < 8; group++)
        for (int j = 0; j < 5; j++) {
            auto& price = prices[group];
            int id = group + 1;
            rows.push_back({.id = id,
                            .sortOrder = id,
                            .path = std::to_string(id),
                            .productId = std::to_string(id),
                            .refreshType = eRefreshType::Account,
                            .refreshValue = 1,
                            .limitCnt = 10,
                            .shopType = static_cast<eShopType>(group),
                            .buyingType = group == 3 && j == 0 ? 2 : price.type,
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
    for (int id = 1; id <= 40; id++) rows.push_back({.sid = id, .refreshAt = DateTime::Max()});
    return rows;
}
