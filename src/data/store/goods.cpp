#include "data/store/goods.h"

#include <algorithm>

#include "data/store/changes.h"
#include "data/store/costumes.h"
#include "data/store/dungeons.h"
#include "data/store/guild.h"
#include "data/store/load_rows.h"
#include "data/store/night.h"
#include "data/store/pets.h"
#include "data/store/player.h"
#include "data/store/pvp.h"
#include "data/store/rows.h"
#include "data/store/skills.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"

namespace DataHandler {

namespace {

void GoldChanged() {
    Goods->Save();
    Changes::Report(Change::Currency, cGoods::CGold);
}

// What the player holds of a type that is a plain count; null where the record isn't there.
int* CountOf(int type) {
    auto ticket = [](Held<cPlayerDungeonInfo>& dungeon) { return dungeon ? &dungeon->ticket : nullptr; };
    switch (type) {
        case cGoods::THNCoin: return &playHordeNight.grd;
        case cGoods::TSupply: return &PlaySupply->supply;
        case cGoods::TBlueprint: return &PlaySupply->blueprint;
        case cGoods::TDgTicketGold: return ticket(PlayDungeonGold);
        case cGoods::TDgTicketPet: return ticket(PlayDungeonPet);
        case cGoods::TDgTicketEnhance: return ticket(PlayDungeonReinStone);
        case cGoods::TDgTicketAwaken: return ticket(PlayDungeonAwakenStone);
        case cGoods::TDgTicketRelic: return ticket(PlayDungeonRelic);
        case cGoods::TPvpTicket: return pvpPlay ? &pvpPlay->ticket : nullptr;
        case cGoods::TSosTicket: return guildMySos ? &guildMySos->ticket : nullptr;
        default: return nullptr;
    }
}

void AddToCount(int type, int, const BigInt& amount) {
    if (int* count = CountOf(type)) AddCount(*count, amount.ToInt());
}

// What a gain of each type does. Types that aren't here arrive in records of their own.
struct Gain {
    int type;
    void (*add)(int type, int id, const BigInt& amount);
};
const Gain gains[] = {
    {cGoods::TAdsRemove, [](int, int, const BigInt&) { PlayData->adRemove = true; }},
    {cGoods::THNCoin, AddToCount},
    {cGoods::TBagWeapon, [](int, int id, const BigInt& amount) { AddWeapon(id, amount.ToInt()); }},
    {cGoods::TTreasure,
     [](int, int id, const BigInt& amount) {
         AddGearTreasure(id, amount.ToInt());
         Changes::Report(Change::TreasureBadge);
     }},
    {cGoods::TPet, [](int, int id, const BigInt& amount) { AddPet(id, amount.ToInt()); }},
    {cGoods::TPetSpirit, [](int, int id, const BigInt& amount) { AddPetSpirit(id, amount.ToInt()); }},
    {cGoods::TSkillActive,
     [](int type, int id, const BigInt& amount) { AddSkillCount(type, id, amount.ToInt()); }},
    {cGoods::TSkillPassive,
     [](int type, int id, const BigInt& amount) { AddSkillCount(type, id, amount.ToInt()); }},
    {cGoods::TDgTicketGold, AddToCount},
    {cGoods::TDgTicketPet, AddToCount},
    {cGoods::TDgTicketEnhance, AddToCount},
    {cGoods::TDgTicketAwaken, AddToCount},
    {cGoods::TDgTicketRelic, AddToCount},
    {cGoods::TPvpTicket, AddToCount},
    {cGoods::TCosCloth, [](int, int id, const BigInt&) { AddCostumeCloth(id); }},
    {cGoods::TCosWeapon, [](int, int id, const BigInt&) { AddCostumeWeapon(id); }},
    {cGoods::TBox, [](int, int id, const BigInt& amount) { AddBox(id, amount.ToInt()); }},
    {cGoods::TProfileIcon, [](int, int id, const BigInt&) { Changes::Report(Change::IconGained, id); }},
    {cGoods::TProfileTitle, [](int, int id, const BigInt&) { Changes::Report(Change::TitleGained, id); }},
};

}  // namespace

void LoadBox(std::vector<dBox> rows) {
    AddNewRows(goods.boxRows, rows);
}

void LoadGoods(std::optional<cGoodsData> goodsdata) {
    if (!goodsdata) {
        if (!Goods) Goods = cGoodsData::Load();
        return;
    }
    const cGoodsData local = cGoodsData::Load();
    // The player's file may be younger than the last gain: what counts is the server's time.
    localDataWins = player.serverTime < local.lastTime;
    if (localDataWins) {
        IsNeedDataSave = true;
        goodsdata->gold = local.gold;
        goodsdata->goldUsed = local.goldUsed;
    }
    goodsdata->point += player.newPoints;
    Goods = std::move(goodsdata);
}

void LoadGoodsUsed(std::optional<cGoodsData> goodsdata) {
    if (goodsdata)
        UsedGoods = std::move(goodsdata);
    else if (!UsedGoods)
        UsedGoods = cGoodsData::LoadUsed();
}

void LoadPlayBox(Rows<nIdCnt> boxdatas) {
    if (!boxdatas && Box) return;
    const cBoxData server = boxdatas ? cBoxData(*boxdatas) : cBoxData();
    Box = boxdatas && !localDataWins ? server : cBoxData::Load(server);
    bool added = false;
    for (auto& [id, row] : goods.boxRows)
        if (!Box->dicBoxCount.Contains(id)) {
            Box->dicBoxCount.Set(id, 0);
            added = true;
        }
    if (added) {
        Box->AfterRead();
        Box->Save();
    }
}

void AddGoods(const std::vector<nGoods>& result, std::optional<cGoodsData> playcurrency, bool blocalexclude) {
    for (auto& item : result) {
        // The currency record carries the new totals; only the gold of this device has to be counted here.
        if (item.propertyType == cGoods::TCurrency && item.propertyId == cGoods::CGold && blocalexclude)
            AddGold(eGoodsGetUse::None, item.propertyCount);
        for (auto& gain : gains)
            if (gain.type == item.propertyType)
                gain.add(item.propertyType, item.propertyId, item.propertyCount);
    }
    if (playcurrency) SetGoods(std::move(*playcurrency), blocalexclude);
}

void SetGoods(cGoodsData playcurrency, bool localexclude) {
    if (localexclude) {
        playcurrency.gold = Goods->gold;
        playcurrency.goldUsed = Goods->goldUsed;
    }
    playcurrency.point += player.newPoints;
    Goods = std::move(playcurrency);
    Goods->Save();
    Changes::Report(Change::Currency);
}

void SetGoodsUsed(cGoodsData playcurrency) {
    UsedGoods = std::move(playcurrency);
    UsedGoods->SaveUsed();
}

BigInt GetGoodsCount(int itype, int icode) {
    switch (itype) {
        case cGoods::TCurrency:
            if (icode == cGoods::CGold) return Goods->gold;
            if (icode == cGoods::CDia) return Dia();
            if (const int* count = Goods->Count(icode)) return *count;
            return 0;
        case cGoods::TExp: return PlayData->playerExp;
        default: {
            const int* count = CountOf(itype);
            return count ? *count : 0;
        }
    }
}

void LoadGoodsInfo() {
    goods.whereToGet.Clear();
    for (auto& row : GoodsData::LoadAllGoodsData()) {
        const auto group = row.goodsType == cGoods::TCurrency        ? eGoodsType::Currency
                           : row.goodsType == cGoods::TEvnetCurrency ? eGoodsType::EventCurrency
                                                                     : eGoodsType::Etc;
        goods.whereToGet[group].Set(group == eGoodsType::Etc ? row.goodsType : row.goodsId, row);
    }
}

const GoodsData* GetGoodsData(int type, int icode) {
    const bool currency = type == cGoods::TCurrency, event = type == cGoods::TEvnetCurrency;
    const auto* group = goods.whereToGet.Find(currency ? eGoodsType::Currency
                                              : event  ? eGoodsType::EventCurrency
                                                       : eGoodsType::Etc);
    return group ? group->Find(currency || event ? icode : type) : nullptr;
}

int Dia() {
    return ToCount(int64_t(Goods->diaPaid) + Goods->diaFree);
}

void SetGems(int curvaluep, int curvaluef) {
    Goods->diaPaid = curvaluep;
    Goods->diaFree = curvaluef;
    Changes::Report(Change::Currency, cGoods::CDia);
}

void SubGems(int subvalue) {
    const int free = std::min(subvalue, Goods->diaFree);
    SetGems(Goods->diaPaid - (subvalue - free), Goods->diaFree - free);
}

void AddGold(eGoodsGetUse, const BigInt& addvalue) {
    Goods->gold += addvalue;
    GoldChanged();
}

void SubGold(const BigInt& subvalue) {
    Goods->gold -= subvalue;
    Goods->goldUsed += subvalue;
    GoldChanged();
}

void SetGold(const BigInt& curvalue, const BigInt& usedvalue) {
    Goods->gold = curvalue;
    Goods->goldUsed = usedvalue;
    GoldChanged();
}

void SetCurrency(int id, int value) {
    int* count = Goods->Count(id);
    if (!count) return;
    *count = value;
    if (id == cGoods::CLvPoint) Goods->Save();  // the others are kept with the next save
    Changes::Report(Change::Currency, id);
}

void AddCurrency(int id, int value) {
    if (const int* count = Goods->Count(id)) SetCurrency(id, ToCount(int64_t(*count) + value));
}

void AddLevelPoint(int value) {
    IsNeedDataSave = true;
    player.newPoints += value;
    AddCurrency(cGoods::CLvPoint, value);
}

void AddBox(int key, int addvalue) {
    int& count = Box->dicBoxCount[key];
    const bool had = count != 0;
    AddCount(count, addvalue);
    IsNeedDataSave = true;
    goods.boxNew.Add(key);
    if (!had) Changes::Report(Change::Consumables);
    Box->Save();
}

void SubBox(int key, int subvalue) {
    if (int* count = Box->dicBoxCount.Find(key)) {
        *count -= subvalue;
        if (*count <= 0) {
            goods.boxNew.Remove(key);
            Changes::Report(Change::Consumables);
        }
    }
    Box->Save();
}

const dBox* GetBox(int key) {
    return goods.boxRows.Find(key);
}

int GetBoxCount(int key) {
    const int* count = Box->dicBoxCount.Find(key);
    return count ? *count : 0;
}

const OrderedMap<int, int>& GetBoxCounts() {
    return Box->dicBoxCount;
}

std::vector<nIdCnt> GetBoxPlayDatas() {
    return Box->GetPlayData();
}

}  // namespace DataHandler
