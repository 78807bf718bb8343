#pragma once

#include <vector>

#include "data/records/goods.h"
#include "engine/base/fields.h"

// The sections of the shop.
enum class eShopType {
    None = -1,
    Event = 0,
    SpecialPack = 1,
    CostumePack = 2,
    Dia = 3,
    CostumeCloth = 4,
    CostumeWeapon = 5,
    General = 6,
    Mileage = 7,
    Arcade = 8,
    Pass = 500,
    Guild = 600
};

// When the number of purchases starts over: with Period at the end of the offer, and with Account never. With
// None there is no limit.
enum class eRefreshType { None = 0, Account = 1, Period = 2, Daily = 3, Weekly = 4, Monthly = 5 };

// An offer of the shop, and the player's purchases of it.
struct dShop {
    int id = 0;
    int sortOrder = 0;
    int openStage = 0;
    std::string path;       // The name of its picture.
    std::string productId;  // The id in the platform's store.
    eRefreshType refreshType = eRefreshType::None;
    // Changes only a text: with Daily and the value 30, players read "Once every 30 days".
    int refreshValue = 0;
    int limitCnt = 0;
    eShopType shopType = eShopType::Event;
    int buyingType = 0;  // GoodsType::Cash, Ads, or the type of the goods with which the player pays.
    int buyingId = 0;
    int buyingCnt = 0;  // The price. Money is in cents.
    int mileage = 0;    // Loyalty points that each purchase earns.
    std::vector<nReward> rewards;
    DateTime startAt;
    DateTime endAt;
    int buyCnt = 0;  // Purchases in the current period.
    int totalCnt = 0;
    DateTime refreshAt;  // The end of the current period. DataHandler sets it; the table doesn't have it.
    FIELDS(id, sortOrder, openStage, path, productId, refreshType, refreshValue, limitCnt, shopType,
           buyingType, buyingId, buyingCnt, mileage, rewards, startAt, endAt, buyCnt, totalCnt)

    static std::vector<dShop> BuiltIn();
};

// The player's purchases of an offer.
struct sShopPlay {
    int sid = 0;
    int buyCnt = 0;
    int totalCnt = 0;
    DateTime refreshAt;
    FIELDS(sid, buyCnt, totalCnt, refreshAt)

    static std::vector<sShopPlay> BuiltIn();
};
