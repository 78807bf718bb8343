#pragma once

#include <vector>

#include "engine/base/fields.h"

// Every goods item is named by a property type and an id within it.
namespace cGoods {

// Property types.
constexpr int TNone = 0;
constexpr int TCash = 1;       // price in money
constexpr int TAds = 2;        // price: watching an advertisement
constexpr int TAdsRemove = 3;  // removal of advertisements
constexpr int TEventCurrency = 99;
constexpr int TCurrency = 100;
constexpr int TExp = 101;
constexpr int TGuildExp = 102;
constexpr int TGuildCP = 103;
constexpr int THNCoin = 104;  // night survival
constexpr int TBag = 200;
constexpr int TBagWeapon = 201;
constexpr int TArmor = 210;
constexpr int TArmorCap = 211;
constexpr int TArmorUniform = 212;
constexpr int TArmorBoot = 213;
constexpr int TArmorHelmet = 214;
constexpr int TArmorVest = 215;
constexpr int TArmorGlove = 216;
constexpr int TSupply = 221;
constexpr int TBlueprint = 222;
constexpr int TTreasure = 231;
constexpr int TPet = 241;
constexpr int TPetSpirit = 242;
constexpr int TSkillActive = 251;
constexpr int TSkillPassive = 252;
constexpr int TDgTicketGold = 301;
constexpr int TDgTicketPet = 302;
constexpr int TDgTicketEnhance = 303;
constexpr int TDgTicketAwaken = 304;
constexpr int TDgTicketRelic = 305;
constexpr int TPvpTicket = 350;
constexpr int TSosTicket = 351;  // guild raid
constexpr int TSosRew = 352;
constexpr int TCosCloth = 421;
constexpr int TCosWeapon = 422;
constexpr int TPass = 500;
constexpr int TBox = 600;
constexpr int TEventTrade = 700;
constexpr int TEventRaise = 701;
constexpr int TEventRoulette = 702;
constexpr int TProfileIcon = 800;
constexpr int TProfileTitle = 801;
constexpr int TGuardian = 900;
constexpr int TArcade = 971;
constexpr int TTower = 973;

// Ids of TCurrency.
constexpr int CDia = 1;  // gems, bought and free together
constexpr int CDiaP = 2;
constexpr int CDiaF = 3;
constexpr int CGold = 11;
constexpr int CLvPoint = 12;
constexpr int CEnhanceStoneGear = 13;
constexpr int CAwakenStoneGear = 14;
constexpr int CChangeStone = 15;
constexpr int CPudding = 16;
constexpr int CEnhanceStoneSkill = 17;
constexpr int CAwakenStoneSkill = 18;
constexpr int CCondMight = 19;
constexpr int CGachaTokenWeapon = 20;
constexpr int CGachaTokenPet = 22;
constexpr int CGachaTokenTreasure = 23;
constexpr int CGachaTokenSkill = 24;
constexpr int CBolt = 25;
constexpr int CAWrench = 26;
constexpr int CGuildCoin = 31;
constexpr int CArcadeCoin = 32;
constexpr int CMileage = 99;

// Ids of TEventCurrency.
constexpr int CTrade = 1;
constexpr int CRaise = 2;
constexpr int CRoulette = 3;

// First ids.
constexpr int CCosClothSetBase = 1;
constexpr int CCosClothBase = 1;
constexpr int CCosWeaponSetBase = 1;
constexpr int CCosWeaponBase = 1;
constexpr int CClrHairBase = 1;
constexpr int CClrTopBase = 2;
constexpr int CClrEyeBase = 3;
constexpr int CBgmBase = 1;

// Pass kinds.
constexpr int PassTypeRepeat = 0;
constexpr int PassTypeOne = 1;
constexpr int PassTypeEvent = 2;

// Where each range of box ids starts.
constexpr int CBoxGeneralStart = 1;
constexpr int CBoxPetStart = 100;
constexpr int CBoxDiary = 200;
constexpr int CBoxEventStart = 400;

// Rarities.
constexpr int RNone = 0;
constexpr int RD = 1;
constexpr int RC = 2;
constexpr int RB = 3;
constexpr int RA = 4;
constexpr int RS = 5;
constexpr int RSS = 6;
constexpr int RSR = 7;
constexpr int RMax = 7;
constexpr int GMax = 4;  // the highest grade within a rarity

}  // namespace cGoods

enum class eRarity { None = 0, D = 1, C = 2, B = 3, A = 4, S = 5, SS = 6, SR = 7 };

// Several rarities in one number.
enum class fRangeRarity { None = 0, D = 1, C = 2, B = 4, A = 8, S = 16, SS = 32, SR = 64, All = 127 };

// A reward entry of a table.
struct nReward {
    int rewardType = 0;
    int rewardId = 0;
    BigInt rewardCount;
    FIELDS(rewardType, rewardId, (rewardCount, "rewardCnt"))
};

// Goods that an answer grants.
struct nGoods {
    nGoods() = default;
    nGoods(int type, int id, BigInt count)
        : propertyType(type), propertyId(id), propertyCount(std::move(count)) {}
    explicit nGoods(const nReward& reward) : nGoods(reward.rewardType, reward.rewardId, reward.rewardCount) {}
    static std::vector<nGoods> ParseReward(const std::vector<nReward>& rewards) {
        return std::vector<nGoods>(rewards.begin(), rewards.end());
    }

    int propertyType = 0;
    int propertyId = 0;
    BigInt propertyCount;
    FIELDS(propertyType, propertyId, (propertyCount, "propertyCnt"))
};

// An event's reward that can be taken a limited number of times.
struct nRewardLimit : nReward {
    nRewardLimit() = default;
    nRewardLimit(int type, int id, BigInt count) : nReward{type, id, std::move(count)} {}

    int id = 0;
    int limitCnt = 0;
    int cnt = 0;  // taken so far
    int price = 0;
    int prop = 0;
    FIELDS_AFTER(nReward, id, limitCnt, cnt, price, prop)
};

struct nRarity {
    int rarity = 0;
    FIELDS(rarity)
};
