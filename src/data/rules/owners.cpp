#include "data/rules/owners.h"
#include "data/records/currency.h"
#include "data/rules/ledger.h"

#include <algorithm>
#include <tuple>
#include <unordered_map>

namespace Owners {

namespace {

enum class Owner {
    Device,      // The device's value is used, unless the server's copy is newer.
    Larger,      // The value only grows, so the larger one is used.
    ThisDevice,  // A setting that each device keeps for itself.
};

struct Value {
    Owner owner;
    void (*merge)(nPlayData& kept, const nPlayData& device);
};

template <Owner owner, class T>
void MergeValue(T& kept, const T& device) {
    if constexpr (owner == Owner::Larger)
        kept = std::max(kept, device);
    else
        kept = device;
}

// Merges fields of one of the player's records.
template <Owner owner, auto record, auto... field>
constexpr Value Fields = {owner, [](nPlayData& kept, const nPlayData& device) {
                              if (kept.*record && device.*record)
                                  (MergeValue<owner>((*(kept.*record)).*field, (*(device.*record)).*field),
                                   ...);
                          }};

// Merges a field of every row of a list. Adds the rows that only the device has.
template <Owner owner, auto list, auto field>
constexpr Value RowField = {owner, [](nPlayData& kept, const nPlayData& device) {
                                if (!(device.*list)) return;
                                auto& rows = kept.*list ? *(kept.*list) : (kept.*list).emplace();
                                std::unordered_map<int, size_t> indexes;
                                for (size_t i = 0; i < rows.size(); ++i) indexes.emplace(rows[i].sid, i);
                                for (auto& row : *(device.*list)) {
                                    const auto [index, isNew] = indexes.emplace(row.sid, rows.size());
                                    if (isNew)
                                        rows.push_back(row);
                                    else
                                        MergeValue<owner>(rows[index->second].*field, row.*field);
                                }
                            }};

// Compares the experience only if both levels are equal, because each level begins at 0.
void MergeLevelAndExperience(nPlayData& kept, const nPlayData& device) {
    if (!kept.playUser || !device.playUser) return;
    auto keptLevel = std::tie(kept.playUser->playerLv, kept.playUser->playerExp);
    const auto deviceLevel = std::tie(device.playUser->playerLv, device.playUser->playerExp);
    if (keptLevel < deviceLevel) keptLevel = deviceLevel;
}

void MergeEarnedTitles(nPlayData& kept, const nPlayData& device) {
    if (!kept.playRecordTotal || !device.playRecordTotal) return;
    std::vector<int>& titles = kept.playRecordTotal->earnedTitles;
    for (const int title : device.playRecordTotal->earnedTitles)
        if (std::ranges::find(titles, title) == titles.end()) titles.push_back(title);
}

// Takes the coins only if both copies are in the same event.
template <auto event>
void MergeCoins(nPlayData& kept, const nPlayData& device) {
    auto& keptEvent = kept.*event;
    const auto& deviceEvent = device.*event;
    if (keptEvent && deviceEvent && keptEvent->sid == deviceEvent->sid) keptEvent->item = deviceEvent->item;
}

using enum Owner;
using Play = nPlayData;
using User = cPlayData;
using Total = cTotalRecord;
using Today = cDailyRecord;

// All other values belong to the server.
constexpr Value Values[] = {
    {Larger, MergeLevelAndExperience},
    Fields<Larger, &Play::playUser, &User::clearStage>,
    Fields<Device, &Play::playUser, &User::curStage, &User::lastTime>,
    Fields<Device, &Play::playUser, &User::usePreset, &User::skillPresets, &User::usePetPreset,
           &User::petPresets, &User::useArmorPreset, &User::armorPresets, &User::useExtraPreset>,
    Fields<ThisDevice, &Play::playUser, &User::stageRepeat, &User::selectedPreset>,

    Fields<Device, &Play::playCurrency, &cGoodsData::gold, &cGoodsData::goldUsed, &cGoodsData::point,
           &cGoodsData::lastTime>,
    RowField<Device, &Play::playCharEnhanceGold, &nIdLv::lv>,
    RowField<Device, &Play::playCharEnhancePoint, &nIdLv::lv>,
    RowField<Device, &Play::playBox, &nIdCnt::cnt>,
    {Device, MergeCoins<&Play::playEventTrade>},
    {Device, MergeCoins<&Play::playEventRaise>},
    {Device, MergeCoins<&Play::playEventRoulette>},

    Fields<Larger, &Play::playRecordTotal, &Total::attendCnt, &Total::stageClearCnt, &Total::changeAbility,
           &Total::monsterKill, &Total::gachaWeaponCnt, &Total::gachaWeaponAdCnt, &Total::gachaTreasureCnt,
           &Total::gachaSkillCnt, &Total::gachaSkillAdCnt, &Total::gachaPetCnt, &Total::gachaPetAdCnt,
           &Total::armorDecompCnt, &Total::composeWeaponCnt, &Total::enhanceGoldAtk, &Total::enhanceGoldDef,
           &Total::enhanceGoldHp, &Total::clearDailyQuest, &Total::playTime, &Total::prologueRead>,
    {Larger, MergeEarnedTitles},
    Fields<Device, &Play::playRecordTotal, &Total::missionProgress>,
    Fields<ThisDevice, &Play::playRecordTotal, &Total::missionRecord>,
    // Callers remove a record of an earlier day first. Guild activities are counted by the server.
    Fields<Larger, &Play::playRecordDaily, &Today::attendCnt, &Today::monsterKill, &Today::gachaWeaponCnt,
           &Today::gachaWeaponAdCnt, &Today::gachaTreasureCnt, &Today::gachaSkillCnt, &Today::gachaSkillAdCnt,
           &Today::gachaPetCnt, &Today::gachaPetAdCnt, &Today::armorDecompCnt, &Today::composeWeaponCnt,
           &Today::enhanceGoldAtk, &Today::enhanceGoldDef, &Today::enhanceGoldHp, &Today::playTime>,
    RowField<Larger, &Play::playPass, &sPassPlay::progress>,
    RowField<Larger, &Play::playBook, &nIdLvInfo::cnt>,

    Fields<ThisDevice, &Play::playAwaken, &cAwakenData::usePreset, &cAwakenData::awakenUnlock>,
    Fields<ThisDevice, &Play::playBuff, &cAdBuffLevel::adTimer>,
    Fields<Larger, &Play::playBuff, &cAdBuffLevel::atkExp, &cAdBuffLevel::expExp, &cAdBuffLevel::goldExp>,
};

void AddCount(int& count, const BigInt& amount) {
    count = std::max((amount + count).ToInt(), 0);
}

// Adds goods to the device's copy. If the copy has no record for them, the server's record is used, which
// includes them already.
void AddGoods(const nGoods& change, nPlayData& copy) {
    const BigInt& count = change.propertyCount;
    const int type = change.propertyType, id = change.propertyId;
    if (type == Ledger::PointReset) return ResetPoints(copy);
    if (auto& goods = copy.playCurrency; goods && type == GoodsType::Currency) {
        if (id == Currency::LevelPoint) return AddCount(goods->point, count);
        goods->gold = std::max(goods->gold + count, BigInt(0));
        if (count.Sign() < 0) goods->goldUsed -= count;
    }
    if (type == GoodsType::Exp && copy.playUser)
        copy.playUser->playerExp += count;  // Becomes levels when the game starts.
    if (type == GoodsType::Box && copy.playBox)
        for (nIdCnt& box : *copy.playBox)
            if (box.sid == id) AddCount(box.cnt, count);
    if (type == GoodsType::TradeCoin && copy.playEventTrade) AddCount(copy.playEventTrade->item, count);
    if (type == GoodsType::RaiseCoin && copy.playEventRaise) AddCount(copy.playEventRaise->item, count);
    if (type == GoodsType::RouletteCoin && copy.playEventRoulette)
        AddCount(copy.playEventRoulette->item, count);
}

}  // namespace

void Merge(nPlayData& kept, nPlayData device, NewerCopy newer) {
    if (device.playLedger && kept.playLedger)
        for (const nGoods& change : Ledger::CatchUp(*device.playLedger, *kept.playLedger))
            AddGoods(change, device);
    // Of what an incomplete answer lacks, the device's copy is all that there is.
    const auto fill = [&](auto record) {
        if (!(kept.*record)) kept.*record = device.*record;
    };
    fill(&nPlayData::playCurrency);
    fill(&nPlayData::playRecordTotal);
    fill(&nPlayData::playRecordDaily);
    fill(&nPlayData::playBuff);
    // With NewerCopy::OnlyServer, the device keeps nothing but its own settings.
    for (const auto& [owner, merge] : Values)
        if (owner == ThisDevice || newer == NewerCopy::Device ||
            (owner == Larger && newer == NewerCopy::Server))
            merge(kept, device);
}

void ResetPoints(nPlayData& play) {
    if (!play.playCharEnhancePoint || !play.playCurrency) return;
    for (nIdLv& stat : *play.playCharEnhancePoint) {
        AddCount(play.playCurrency->point, stat.lv - 1);
        stat.lv = 1;
    }
}

// A lower stage alone doesn't prove that a state is older, because the server knows of a win before the
// device has saved it.
bool IsBehind(const cPlayData& state, const cPlayData& other) {
    return state.playerLv < other.playerLv && state.clearStage <= other.clearStage;
}

}  // namespace Owners
