#pragma once

#include <vector>

#include "engine/base/fields.h"

// Goods are everything that a player can own. They are identified by a type and an id. The table in
// goods_kinds.cpp has what is known about each kind, such as its name.
namespace GoodsType {

constexpr int None = 0;
constexpr int Cash = 1;            // Real money, as a price.
constexpr int Ads = 2;             // Watching an advertisement, as a price.
constexpr int AdsRemove = 3;       // The removal of advertisements.
constexpr int EventCurrency = 99;  // Another type for TradeCoin, RaiseCoin and RouletteCoin.
constexpr int Currency = 100;
constexpr int Exp = 101;
constexpr int GuildExp = 102;
constexpr int GuildContribution = 103;
constexpr int NightCoin = 104;
constexpr int Bag = 200;  // Not used.
constexpr int Weapon = 201;
constexpr int Armor = 210;  // Armor for any part.
constexpr int ArmorCap = 211;
constexpr int ArmorUniform = 212;
constexpr int ArmorBoot = 213;
constexpr int ArmorHelmet = 214;
constexpr int ArmorVest = 215;
constexpr int ArmorGlove = 216;
constexpr int Supply = 221;
constexpr int Blueprint = 222;
constexpr int Treasure = 231;
constexpr int Pet = 241;
constexpr int PetSpirit = 242;
constexpr int ActiveSkill = 251;
constexpr int PassiveSkill = 252;
constexpr int GoldVaultTicket = 301;
constexpr int PetMeadowTicket = 302;
constexpr int StoneQuarryTicket = 303;
constexpr int BoltFactoryTicket = 304;
constexpr int MaskTempleTicket = 305;
constexpr int ArenaTicket = 350;
constexpr int RaidTicket = 351;
constexpr int RaidReward = 352;  // Not used.
constexpr int Outfit = 421;
constexpr int WeaponSkin = 422;
constexpr int Pass = 500;
constexpr int Box = 600;
constexpr int TradeCoin = 700;
constexpr int RaiseCoin = 701;
constexpr int RouletteCoin = 702;
constexpr int Icon = 800;
constexpr int Title = 801;
constexpr int Robot = 900;
constexpr int Arcade = 971;  // Not used, and neither is `Tower`.
constexpr int Tower = 973;

}  // namespace GoodsType

// Ids of GoodsType::EventCurrency.
namespace EventCoin {

constexpr int Trade = 1;
constexpr int Raise = 2;
constexpr int Roulette = 3;

}  // namespace EventCoin

namespace PassType {

constexpr int Repeat = 0;  // Not used.
constexpr int Once = 1;    // A permanent pass.
constexpr int Event = 2;   // The pass of a month.

}  // namespace PassType

// The first ids of the kinds of boxes.
namespace BoxIds {

constexpr int General = 1;
constexpr int Pet = 100;
constexpr int Daily = 200;
constexpr int Event = 400;

}  // namespace BoxIds

// The rarities, as tables and records contain them.
namespace Rarities {

constexpr int D = 1;
constexpr int C = 2;
constexpr int B = 3;
constexpr int A = 4;
constexpr int S = 5;
constexpr int SS = 6;
constexpr int SR = 7;
constexpr int Highest = 7;
constexpr int HighestGrade = 4;  // The highest grade within a rarity.

}  // namespace Rarities

// Flags for several rarities.
enum class fRangeRarity { None = 0, D = 1, C = 2, B = 4, A = 8, S = 16, SS = 32, SR = 64, All = 127 };

// A reward in a table.
struct nReward {
    int rewardType = 0;
    int rewardId = 0;
    BigInt rewardCount;
    FIELDS(rewardType, rewardId, (rewardCount, "rewardCnt"))
};

// An amount of goods.
struct nGoods {
    nGoods() = default;
    nGoods(int type, int id, BigInt count)
        : propertyType(type), propertyId(id), propertyCount(std::move(count)) {}
    explicit nGoods(const nReward& reward) : nGoods(reward.rewardType, reward.rewardId, reward.rewardCount) {}
    static std::vector<nGoods> ParseReward(const std::vector<nReward>& rewards) {
        return std::vector<nGoods>(rewards.begin(), rewards.end());
    }

    int propertyType = 0;
    int propertyId = 0;  // Has no meaning for types with a single kind of goods, such as tickets.
    BigInt propertyCount;
    FIELDS(propertyType, propertyId, (propertyCount, "propertyCnt"))
};

// A reward of an event with coins.
struct nRewardLimit : nReward {
    nRewardLimit() = default;
    nRewardLimit(int type, int id, BigInt count) : nReward{type, id, std::move(count)} {}

    int id = 0;
    int limitCnt = 0;  // Exchange: how often the player can buy it.
    int cnt = 0;       // Seedling: how many of these gifts there are. Roulette: the spins that earn it.
    int price = 0;     // Exchange: the coins for it.
    int prop = 0;      // Roulette: the weight of the prize.
    FIELDS_AFTER(nReward, id, limitCnt, cnt, price, prop)
};

// Not used.
struct nRarity {
    int rarity = 0;
    FIELDS(rarity)
};
