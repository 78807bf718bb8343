/*
 * Changes and counts what the player holds: currencies, boxes, tickets, and gains that are passed
 * on to their own stores. Granted goods go through a table from type to action, while entries of
 * the ledger go through AddOwnGoods, which also handles losses. The currencies can be replaced by
 * a whole record or changed one at a time, and either way the change is reported. Box rows must be
 * loaded before the player's box counts, since missing counts are filled in from the rows.
 */
#include "data/store/goods.h"

#include <algorithm>

#include "data/records/owners.h"
#include "data/store/changes.h"
#include "data/store/costumes.h"
#include "data/store/dungeons.h"
#include "data/store/events.h"
#include "data/store/guild.h"
#include "data/store/load_rows.h"
#include "data/store/night.h"
#include "data/store/pets.h"
#include "data/store/player.h"
#include "data/store/pvp.h"
#include "data/store/rows.h"
#include "data/store/saving.h"
#include "data/store/skills.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"

namespace DataHandler {

namespace {

void GoldChanged() {
    NoteChange();
    Changes::Report(Change::Currency, cGoods::CGold);
}

// What the player holds of a type that is a plain count; null where the record isn't there.
int* CountOf(int type) {
    // Gives a pointer into the live record, so a write through it changes the player's count.
    auto ticket = [](Loaded<cPlayerDungeonInfo>& dungeon) { return dungeon ? &dungeon->ticket : nullptr; };
    switch (type) {
        case cGoods::THNCoin: return &night.play.grd;
        case cGoods::TSupply: return &PlaySupply->supply;
        case cGoods::TBlueprint: return &PlaySupply->blueprint;
        case cGoods::TDgTicketGold: return ticket(dungeons.gold.play);
        case cGoods::TDgTicketPet: return ticket(dungeons.pet.play);
        case cGoods::TDgTicketEnhance: return ticket(dungeons.reinStone.play);
        case cGoods::TDgTicketAwaken: return ticket(dungeons.awakenStone.play);
        case cGoods::TDgTicketRelic: return ticket(dungeons.relic.play);
        case cGoods::TPvpTicket: return pvp.play ? &pvp.play->ticket : nullptr;
        case cGoods::TSosTicket: return guild.raidPlay ? &guild.raidPlay->ticket : nullptr;
        default: return nullptr;
    }
}

void AddToCount(int type, int, const BigInt& amount) {
    // Where CountOf finds no record, the gain is dropped.
    if (int* count = CountOf(type)) AddCount(*count, amount.ToInt());
}

void RemoveBox(int key, int amount) {
    // The entry stays in the map at 0 and isn't erased. The count can't fall below that: 3 held
    // less 5 leaves 0. At 0 the new mark goes as well.
    if (int* count = inventory.boxes->dicBoxCount.Find(key)) {
        *count = std::max(*count - amount, 0);
        if (*count <= 0) {
            inventory.boxMarks.Remove(key);
            Changes::Report(Change::Consumables);
        }
    }
    NoteChange();
}

// What a gain of each type does. Types that aren't here arrive in records of their own, or by the ledger.
struct Gain {
    int type;
    // A plain function pointer, so the lambdas in the table can't capture; what they need comes as
    // arguments.
    void (*add)(int type, int id, const BigInt& amount);
};
const Gain gains[] = {
    {cGoods::TAdsRemove, [](int, int, const BigInt&) { PlayData->adRemove = true; }},
    {cGoods::THNCoin, AddToCount},
    {cGoods::TBagWeapon, [](int, int id, const BigInt& amount) { AddWeapon(id, amount.ToInt()); }},
    {cGoods::TTreasure,
     [](int, int id, const BigInt& amount) {
         AddTreasure(id, amount.ToInt());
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
    {cGoods::TCosCloth, [](int, int id, const BigInt&) { costumes.cloth.Add(id); }},
    {cGoods::TCosWeapon, [](int, int id, const BigInt&) { costumes.weapon.Add(id); }},
    {cGoods::TProfileIcon, [](int, int id, const BigInt&) { Changes::Report(Change::IconGained, id); }},
    {cGoods::TProfileTitle, [](int, int id, const BigInt&) { Changes::Report(Change::TitleGained, id); }},
};

}  // namespace

void LoadBox(std::vector<dBox> rows) {
    AddNewRows(inventory.boxRows, rows);
}

void LoadPlayBox(const std::vector<nIdCnt>& rows) {
    inventory.boxes = cBoxData(rows);
    auto& counts = inventory.boxes->dicBoxCount;
    // Boxes the player has none of get a 0, so the counts name each box in boxRows. That needs
    // LoadBox to have run.
    for (auto& [id, row] : inventory.boxRows)
        if (!counts.Contains(id)) counts.Set(id, 0);
    inventory.boxes->AfterRead();
}

void AddGoods(const std::vector<nGoods>& granted, std::optional<cGoodsData> currencies) {
    // A type without an entry in gains does nothing here. Currencies come as a whole record in the
    // second argument and are left alone when it is empty.
    for (auto& item : granted)
        for (auto& gain : gains)
            if (gain.type == item.propertyType)
                gain.add(item.propertyType, item.propertyId, item.propertyCount);
    if (currencies) TakeCurrencies(std::move(*currencies));
}

void TakeLedger(const cLedger& told) {
    for (const nGoods& due : inventory.ledger.CatchUp(told)) AddOwnGoods(due);
}

void AddOwnGoods(const nGoods& goods) {
    const auto& [type, id, count] = goods;
    // Splits the signed count into direction and size: -2 boxes become RemoveBox with 2.
    // Experience, event coins and level points take the signed count as it is.
    const bool gained = count.Sign() > 0;
    const BigInt amount = gained ? count : -count;
    // Gold spent is held to what is there: -500 with 300 held spends 300. Types other than boxes,
    // experience and currency go to the event coins, and currencies other than gold and level
    // points change nothing here.
    if (type == cGoods::TBox)
        gained ? AddBox(id, amount.ToInt()) : RemoveBox(id, amount.ToInt());
    else if (type == cGoods::TExp)
        AddPlayerExp(count);
    else if (type != cGoods::TCurrency)
        AddEventCoins(type, count.ToInt());
    else if (id == cGoods::CGold)
        gained ? AddGold(amount) : SpendGold(std::min(amount, Goods->gold));
    else if (id == cGoods::CLvPoint)
        AddLevelPoints(count.ToInt());
}

void TakeCurrencies(cGoodsData answer) {
    Goods = Owners::KeepOwn(&nPlayData::playCurrency, std::move(answer), *Goods);
    // Reported without an id, as more than one currency may have changed.
    Changes::Report(Change::Currency);
}

void TakeSpentCurrencies(cGoodsData record) {
    UsedGoods = std::move(record);
}

BigInt GetGoodsCount(int type, int id) {
    switch (type) {
        case cGoods::TCurrency:
            // Gold is a BigInt and gems are the sum of two fields, so both are answered before the
            // look-up by id.
            if (id == cGoods::CGold) return Goods->gold;
            if (id == cGoods::CDia) return GetGems();
            if (const int* count = Goods->Count(id)) return *count;
            return 0;
        case cGoods::TExp: return PlayData->playerExp;
        default: {
            const int* count = CountOf(type);
            return count ? *count : 0;
        }
    }
}

void LoadWhereToGet() {
    inventory.whereToGet.Clear();
    for (auto& row : GoodsData::LoadAllGoodsData()) {
        const auto group = row.goodsType == cGoods::TCurrency        ? eGoodsType::Currency
                           : row.goodsType == cGoods::TEventCurrency ? eGoodsType::EventCurrency
                                                                     : eGoodsType::Etc;
        // Rows of a currency group share one goodsType, so they are kept by goodsId; the others
        // are kept by type. GetWhereToGet must choose the key in the same way.
        inventory.whereToGet[group].Set(group == eGoodsType::Etc ? row.goodsType : row.goodsId, row);
    }
}

const GoodsData* GetWhereToGet(int type, int id) {
    const bool currency = type == cGoods::TCurrency, event = type == cGoods::TEventCurrency;
    const auto* group = inventory.whereToGet.Find(currency ? eGoodsType::Currency
                                                  : event  ? eGoodsType::EventCurrency
                                                           : eGoodsType::Etc);
    return group ? group->Find(currency || event ? id : type) : nullptr;
}

int GetGems() {
    // Added in 64 bits, since two ints of 2,000,000,000 make 4,000,000,000, more than a 32-bit int
    // holds.
    return ToCount(int64_t(Goods->diaPaid) + Goods->diaFree);
}

void SpendGems(int amount) {
    // Free gems go first: paying 100 with 30 free takes 30 there and 70 from the paid ones. The
    // amount is expected to be no more than GetGems().
    const int free = std::min(amount, Goods->diaFree);
    Goods->diaFree -= free;
    Goods->diaPaid -= amount - free;
    Changes::Report(Change::Currency, cGoods::CDia);
}

void AddGold(const BigInt& amount) {
    Goods->gold += amount;
    GoldChanged();
}

void SpendGold(const BigInt& amount) {
    Goods->gold -= amount;
    // Adds up what was spent; AddGold leaves it alone, so a gain doesn't lower it.
    Goods->goldUsed += amount;
    GoldChanged();
}

void SetCurrency(int id, int value) {
    int* count = Goods->Count(id);
    // An id without a count is ignored and not reported.
    if (!count) return;
    *count = value;
    if (id == cGoods::CLvPoint) NoteChange();
    Changes::Report(Change::Currency, id);
}

void AddCurrency(int id, int value) {
    // Goes through SetCurrency, which makes the report. The sum is taken in 64 bits before ToCount
    // turns it back into a count.
    if (const int* count = Goods->Count(id)) SetCurrency(id, ToCount(int64_t(*count) + value));
}

void AddLevelPoints(int value) {
    AddCurrency(cGoods::CLvPoint, value);
}

void AddBox(int key, int amount) {
    int& count = inventory.boxes->dicBoxCount[key];
    // Read before the addition, because count is a reference. Consumables are reported when a
    // count leaves 0; RemoveBox reports when it is back there.
    const bool had = count != 0;
    AddCount(count, amount);
    inventory.boxMarks.Add(key);
    if (!had) Changes::Report(Change::Consumables);
    NoteChange();
}

const dBox* GetBox(int key) {
    return inventory.boxRows.Find(key);
}

int GetBoxCount(int key) {
    const int* count = inventory.boxes->dicBoxCount.Find(key);
    return count ? *count : 0;
}

const OrderedMap<int, int>& GetBoxCounts() {
    return inventory.boxes->dicBoxCount;
}

std::vector<nIdCnt> GetBoxList() {
    return inventory.boxes->GetPlayData();
}

}  // namespace DataHandler
