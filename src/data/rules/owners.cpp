#include "data/rules/owners.h"
#include "data/records/currency.h"
#include "data/rules/ledger.h"

#include <algorithm>
#include <tuple>

namespace Owners {

namespace {

enum class Owner {
    Device,      // unless another device has played since
    Larger,      // it only grows: the larger of both
    ThisDevice,  // a choice that each device keeps for itself
};

struct Value {
    Owner owner;
    void (*take)(nPlayData& kept, const nPlayData& device);
};

template <Owner owner, class T>
void Take(T& kept, const T& device) {
    if constexpr (owner == Owner::Larger)
        kept = std::max(kept, device);
    else
        kept = device;
}

// Fields of one of the player's records.
template <Owner owner, auto part, auto... field>
constexpr Value Fields = {owner, [](nPlayData& kept, const nPlayData& device) {
                              if (kept.*part && device.*part)
                                  (Take<owner>((*(kept.*part)).*field, (*(device.*part)).*field), ...);
                          }};

// A field of every row of a list. Rows that the server lacks join it.
template <Owner owner, auto part, auto field>
constexpr Value EachRow = {owner, [](nPlayData& kept, const nPlayData& device) {
                               if (!(device.*part)) return;
                               auto& rows = kept.*part ? *(kept.*part) : (kept.*part).emplace();
                               for (auto& row : *(device.*part)) {
                                   const auto found = std::ranges::find_if(
                                       rows, [&](auto& known) { return known.sid == row.sid; });
                                   if (found == rows.end())
                                       rows.push_back(row);
                                   else
                                       Take<owner>((*found).*field, row.*field);
                               }
                           }};

// Experience counts within its level.
void LevelAndExperience(nPlayData& kept, const nPlayData& device) {
    if (!kept.playUser || !device.playUser) return;
    auto level = std::tie(kept.playUser->playerLv, kept.playUser->playerExp);
    const auto reached = std::tie(device.playUser->playerLv, device.playUser->playerExp);
    if (level < reached) level = reached;
}

// Coins count only in the event that they were won in.
template <auto part>
void Coins(nPlayData& kept, const nPlayData& device) {
    auto& event = kept.*part;
    const auto& own = device.*part;
    if (event && own && event->sid == own->sid) event->item = own->item;
}

// Takes the device's counters of today. Callers leave out a record of an earlier day; the server itself
// counts what is done in a guild.
void TodaysCounters(nPlayData& kept, const nPlayData& device) {
    if (!device.playRecordDaily) return;
    const cDailyRecord own = kept.playRecordDaily.value_or(*device.playRecordDaily);
    kept.playRecordDaily = device.playRecordDaily;
    for (const auto count : {&cDailyRecord::guildFacilityRein, &cDailyRecord::guildSosJoin,
                             &cDailyRecord::guildShopUse, &cDailyRecord::guildChatUse})
        (*kept.playRecordDaily).*count = own.*count;
}

using enum Owner;
using Play = nPlayData;
using User = cPlayData;
using Total = cTotalRecord;

// Everything that isn't named here is the server's.
constexpr Value Values[] = {
    {Larger, LevelAndExperience},
    Fields<Larger, &Play::playUser, &User::clearStage>,
    Fields<Device, &Play::playUser, &User::curStage, &User::lastTime>,
    Fields<Device, &Play::playUser, &User::usePreset, &User::skillPresets, &User::usePetPreset,
           &User::petPresets, &User::useArmorPreset, &User::armorPresets, &User::useExtraPreset>,
    Fields<ThisDevice, &Play::playUser, &User::stageRepeat, &User::selectedPreset>,

    Fields<Device, &Play::playCurrency, &cGoodsData::gold, &cGoodsData::goldUsed, &cGoodsData::point,
           &cGoodsData::lastTime>,
    EachRow<Device, &Play::playCharEnhanceGold, &nIdLv::lv>,
    EachRow<Device, &Play::playCharEnhancePoint, &nIdLv::lv>,
    EachRow<Device, &Play::playBox, &nIdCnt::cnt>,
    {Device, Coins<&Play::playEventTrade>},
    {Device, Coins<&Play::playEventRaise>},
    {Device, Coins<&Play::playEventRoulette>},

    Fields<Larger, &Play::playRecordTotal, &Total::attendCnt, &Total::stageClearCnt, &Total::changeAbility,
           &Total::monsterKill, &Total::gachaWeaponCnt, &Total::gachaWeaponAdCnt, &Total::gachaTreasureCnt,
           &Total::gachaSkillCnt, &Total::gachaSkillAdCnt, &Total::gachaPetCnt, &Total::gachaPetAdCnt,
           &Total::armorDecompCnt, &Total::composeWeaponCnt, &Total::enhanceGoldAtk, &Total::enhanceGoldDef,
           &Total::enhanceGoldHp, &Total::clearDailyQuest, &Total::playTime, &Total::prologueRead>,
    Fields<Device, &Play::playRecordTotal, &Total::missionProgress>,
    Fields<ThisDevice, &Play::playRecordTotal, &Total::missionRecord>,
    {Device, TodaysCounters},
    EachRow<Larger, &Play::playPass, &sPassPlay::progress>,
    EachRow<Larger, &Play::playBook, &nIdLvInfo::cnt>,

    Fields<ThisDevice, &Play::playAwaken, &cAwakenData::usePreset, &cAwakenData::awakenUnlock>,
    Fields<ThisDevice, &Play::playBuff, &cAdBuffLevel::adTimer>,
    Fields<Larger, &Play::playBuff, &cAdBuffLevel::atkExp, &cAdBuffLevel::expExp, &cAdBuffLevel::goldExp>,
};

void Add(int& count, const BigInt& amount) {
    count = std::max((amount + count).ToInt(), 0);
}

// Adds goods to a copy. If the copy lacks their record, the server's stays, which includes them.
void Apply(const nGoods& due, nPlayData& copy) {
    const BigInt& count = due.propertyCount;
    const int type = due.propertyType, id = due.propertyId;
    if (type == Ledger::PointReset) return ResetPoints(copy);
    if (auto& goods = copy.playCurrency; goods && type == GoodsType::Currency) {
        if (id == Currency::LevelPoint) return Add(goods->point, count);
        goods->gold = std::max(goods->gold + count, BigInt(0));
        if (count.Sign() < 0) goods->goldUsed -= count;
    }
    if (type == GoodsType::Exp && copy.playUser)
        copy.playUser->playerExp += count;  // the start turns it into levels
    if (type == GoodsType::Box && copy.playBox)
        for (nIdCnt& box : *copy.playBox)
            if (box.sid == id) Add(box.cnt, count);
    if (type == GoodsType::TradeCoin && copy.playEventTrade) Add(copy.playEventTrade->item, count);
    if (type == GoodsType::RaiseCoin && copy.playEventRaise) Add(copy.playEventRaise->item, count);
    if (type == GoodsType::RouletteCoin && copy.playEventRoulette) Add(copy.playEventRoulette->item, count);
}

}  // namespace

void Merge(nPlayData& kept, nPlayData device, Newer newer) {
    if (device.playLedger && kept.playLedger)
        for (const nGoods& due : Ledger::CatchUp(*device.playLedger, *kept.playLedger)) Apply(due, device);
    for (const auto& [owner, take] : Values)
        if (owner == ThisDevice || newer == Newer::Device || (owner == Larger && newer == Newer::Server))
            take(kept, device);
}

void ResetPoints(nPlayData& play) {
    if (!play.playCharEnhancePoint || !play.playCurrency) return;
    for (nIdLv& line : *play.playCharEnhancePoint) {
        Add(play.playCurrency->point, line.lv - 1);
        line.lv = 1;
    }
}

// The stage alone says nothing: the server hears of a win before the device has written it.
bool IsBehind(const cPlayData& state, const cPlayData& other) {
    return state.playerLv < other.playerLv && state.clearStage <= other.clearStage;
}

}  // namespace Owners
