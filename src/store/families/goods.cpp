/*
 * Adds, spends and counts the player's goods, which lie in many records. Answers enter through
 * ApplyGoodsChanges, which uses ApplyLedger and AddGoods if there is a ledger, and
 * AddGoodsWithoutLedger if there is none. AddDeviceGoods handles signed changes to boxes,
 * experience, event coins, gold and level points, while AddGoods grants other types through the
 * Gains table.
 */
#include "store/families/goods.h"

#include <algorithm>

#include "data/records/currency.h"
#include "data/records/goods.h"
#include "data/rules/ledger.h"
#include "data/rules/owners.h"
#include "store/changes.h"
#include "store/families/arena.h"
#include "store/families/armor.h"
#include "store/families/char_stats.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/guild.h"
#include "store/families/night.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/profile.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/supply.h"
#include "store/families/treasures.h"
#include "store/families/wardrobe.h"
#include "store/families/weapons.h"
#include "store/load_rows.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

void OnGoldChanged() {
    MarkHoldingsChanged();
    Changes::Report(Change::Currency, Currency::Gold);
}

// Returns the player's count of goods that are one number in a record. Returns null for other goods, and for
// tickets whose record is missing.
int* FindCount(int type) {
    auto ticket = [](Loaded<cPlayerDungeonInfo>& dungeon) { return dungeon ? &dungeon->ticket : nullptr; };
    switch (type) {
        case GoodsType::NightCoin: return &night.state.grd;
        case GoodsType::Supply: return &PlaySupply->supply;
        case GoodsType::Blueprint: return &PlaySupply->blueprint;
        case GoodsType::GoldVaultTicket: return ticket(dungeons.goldVault.state);
        case GoodsType::PetMeadowTicket: return ticket(dungeons.petMeadow.state);
        case GoodsType::StoneQuarryTicket: return ticket(dungeons.stoneQuarry.state);
        case GoodsType::BoltFactoryTicket: return ticket(dungeons.boltFactory.state);
        case GoodsType::MaskTempleTicket: return ticket(dungeons.maskTemple.state);
        case GoodsType::ArenaTicket: return arena.state ? &arena.state->ticket : nullptr;
        case GoodsType::RaidTicket: return guild.raidState ? &guild.raidState->ticket : nullptr;
        case GoodsType::TradeCoin: return &events.trade.state->item;
        case GoodsType::RaiseCoin: return &events.raise.state->item;
        case GoodsType::RouletteCoin: return &events.roulette.state->item;
        default: return nullptr;
    }
}

// The id is ignored, because FindCount needs just the type. If there is no count, the gain is
// dropped.
void AddToCount(int type, int, const BigInt& amount) {
    if (int* count = FindCount(type)) AddClamped(*count, amount.ToInt());
}

void RemoveBox(int id, int removed) {
    // Holding 3 and removing 5 leaves 0, not -2. The mark for new boxes goes with the last one.
    if (int* count = inventory.boxes->counts.Find(id)) {
        *count = std::max(*count - removed, 0);
        if (*count <= 0) inventory.boxMarks.Remove(id);
    }
    MarkHoldingsChanged();
}

// How granted goods of a type are added. Goods of other types arrive in records of their own, or by the
// ledger. If an answer also has a record with the new count of goods that are listed here, the record is
// applied afterwards and replaces the count.
struct Gain {
    int type;
    void (*add)(int type, int id, const BigInt& amount);
};
// AddGoods doesn't stop at the first match, so a type listed twice would be added twice. Types
// that AddDeviceGoods applies must stay out of this table, because AddGoodsWithoutLedger sends one
// list through both.
const Gain Gains[] = {
    {GoodsType::AdsRemove, [](int, int, const BigInt&) { PlayData->adRemove = true; }},
    {GoodsType::NightCoin, AddToCount},
    {GoodsType::Supply, AddToCount},
    {GoodsType::Blueprint, AddToCount},
    {GoodsType::Weapon, [](int, int id, const BigInt& amount) { AddWeapon(id, amount.ToInt()); }},
    {GoodsType::Treasure, [](int, int id, const BigInt& amount) { AddTreasure(id, amount.ToInt()); }},
    {GoodsType::Pet, [](int, int id, const BigInt& amount) { AddPet(id, amount.ToInt()); }},
    {GoodsType::PetSpirit, [](int, int id, const BigInt& amount) { AddPetSpirit(id, amount.ToInt()); }},
    {GoodsType::ActiveSkill,
     [](int type, int id, const BigInt& amount) { AddSkillCount(type, id, amount.ToInt()); }},
    {GoodsType::PassiveSkill,
     [](int type, int id, const BigInt& amount) { AddSkillCount(type, id, amount.ToInt()); }},
    {GoodsType::GoldVaultTicket, AddToCount},
    {GoodsType::PetMeadowTicket, AddToCount},
    {GoodsType::StoneQuarryTicket, AddToCount},
    {GoodsType::BoltFactoryTicket, AddToCount},
    {GoodsType::MaskTempleTicket, AddToCount},
    {GoodsType::ArenaTicket, AddToCount},
    {GoodsType::RaidTicket, AddToCount},
    {GoodsType::Outfit, [](int, int id, const BigInt&) { wardrobe.outfits.Add(id); }},
    {GoodsType::WeaponSkin, [](int, int id, const BigInt&) { wardrobe.weaponSkins.Add(id); }},
    {GoodsType::Icon, [](int, int id, const BigInt&) { AddPlayerIcon(id); }},
    {GoodsType::Title, [](int, int id, const BigInt&) { AddPlayerTitle(id); }},
    {GoodsType::Robot,
     [](int, int id, const BigInt&) {
         // A robot that is already owned is left alone, because setting its state again would put
         // its level back to 1.
         const cPlayRobot* robot = GetRobotState(id);
         if (!robot || !robot->have) SetRobotState({.type = id, .lv = 1});
     }},
};

}  // namespace

void LoadBoxTable(std::vector<dBox> rows) {
    AddNewRows(inventory.boxRows, rows);
}

void SetBoxStates(const std::vector<nIdCnt>& rows) {
    inventory.boxes = cBoxData(rows);
    auto& counts = inventory.boxes->counts;
    // Gives each known box a count, even if it is 0, so the box table must be loaded before the
    // states.
    for (auto& [id, row] : inventory.boxRows)
        if (!counts.Contains(id)) counts.Set(id, 0);
    inventory.boxes->AfterRead();
}

void ApplyGoodsChanges(const nGoodsChanges& changes) {
    // AddGoodsWithoutLedger does nothing while there is a ledger, so result and rewards aren't
    // added on top of granted.
    if (inventory.ledger) {
        if (changes.playLedger) ApplyLedger(*changes.playLedger);
        if (changes.granted) AddGoods(*changes.granted);
    }
    AddGoodsWithoutLedger(changes.result);
    AddGoodsWithoutLedger(changes.rewards);
    if (changes.grantedArmor)
        for (const cArmor& piece : *changes.grantedArmor) AddArmor(piece);
    // Records come after the additions. If an answer grants 5 supply and also has a supply record
    // of 20, the player ends with 20, not 25.
    if (changes.playCurrency) SetCurrencyState(*changes.playCurrency);
    if (changes.playCurrencyUsed) SetSpentCurrencyState(*changes.playCurrencyUsed);
    if (changes.playSupply) SetSupplyState(changes.playSupply);
}

void AddGoodsWithoutLedger(const std::vector<nGoods>& goods) {
    if (inventory.ledger) return;
    for (const nGoods& item : goods) AddDeviceGoods(item);
    AddGoods(goods);
}

void AddGoods(const std::vector<nGoods>& granted) {
    // The hold needs a name to live until the function returns. Without one it would end on this
    // line, before the loop.
    const Hold delay = DelayStrength();
    for (auto& item : granted)
        for (auto& gain : Gains)
            if (gain.type == item.propertyType)
                gain.add(item.propertyType, item.propertyId, item.propertyCount);
    const auto includes = [&granted](int type) {
        return std::ranges::find(granted, type, &nGoods::propertyType) != granted.end();
    };
    // Badges are updated once, after the whole list, however many icons or titles it has.
    if (includes(GoodsType::Icon)) UpdateIconBadges();
    if (includes(GoodsType::Title)) UpdateTitleBadges();
}

void ApplyLedger(const cLedger& answer) {
    for (const nGoods& goods : Ledger::CatchUp(*inventory.ledger, answer)) AddDeviceGoods(goods);
}

void AddDeviceGoods(const nGoods& goods) {
    const auto& [type, id, count] = goods;
    // Splits the signed count into a direction and a size: -3 boxes become RemoveBox with 3.
    // Experience, event coins and level points take the signed count instead.
    const bool isGain = count.Sign() > 0;
    const BigInt amount = isGain ? count : -count;
    // An event currency's id becomes a goods type by its distance from EventCoin::Trade, so both
    // must number the coins in the same order. A gold loss is capped at the gold held: with 50
    // held, a loss of 80 spends 50. Currencies other than gold and level points aren't touched
    // here.
    if (type == GoodsType::Box)
        isGain ? AddBox(id, amount.ToInt()) : RemoveBox(id, amount.ToInt());
    else if (type == GoodsType::Exp)
        AddPlayerExp(count);
    else if (type == Ledger::PointReset)
        ResetPointStats();
    else if (type == GoodsType::EventCurrency)
        AddEventCoins(GoodsType::TradeCoin + id - EventCoin::Trade, count.ToInt());
    else if (type != GoodsType::Currency)
        AddEventCoins(type, count.ToInt());
    else if (id == Currency::Gold)
        isGain ? AddGold(amount) : SpendGold(std::min(amount, Goods->gold));
    else if (id == Currency::LevelPoint)
        AddLevelPoints(count.ToInt());
}

void SetCurrencyState(cGoodsData answer) {
    // The current record goes in too, because the values that the device owns are kept from it.
    Goods = Owners::KeepDeviceValues(&nPlayData::playCurrency, std::move(answer), *Goods);
    Changes::Report(Change::Currency);
}

void SetSpentCurrencyState(cGoodsData answer) {
    UsedGoods = std::move(answer);
}

BigInt GetGoodsCount(int type, int id) {
    switch (type) {
        case GoodsType::Currency:
            // Gold is a BigInt and gems are the sum of two counts, so both are answered before
            // Count. Ids and types without a count give 0.
            if (id == Currency::Gold) return Goods->gold;
            if (id == Currency::Gems) return GetGems();
            if (const int* count = Goods->Count(id)) return *count;
            return 0;
        case GoodsType::Exp: return PlayData->playerExp;
        default: {
            const int* count = FindCount(type);
            return count ? *count : 0;
        }
    }
}

int GetGems() {
    // Two int counts can add up to more than an int holds, so the sum is made in 64 bits and then
    // clamped.
    return ClampToInt(int64_t(Goods->diaPaid) + Goods->diaFree);
}

void SpendGems(int amount) {
    // Free gems go first. With 30 free and 100 paid, spending 50 leaves 0 free and 80 paid. The
    // caller must check that there are enough, because the paid count isn't stopped at zero.
    const int free = std::min(amount, Goods->diaFree);
    Goods->diaFree -= free;
    Goods->diaPaid -= amount - free;
    Changes::Report(Change::Currency, Currency::Gems);
}

void AddGold(const BigInt& amount) {
    Goods->gold += amount;
    OnGoldChanged();
}

void SpendGold(const BigInt& amount) {
    // The caller must make sure that there is enough gold, as AddDeviceGoods does with its cap.
    // The same amount goes into goldUsed, so the two have to change together.
    Goods->gold -= amount;
    Goods->goldUsed += amount;
    OnGoldChanged();
}

void SetCurrency(int id, int value) {
    int* count = Goods->Count(id);
    if (!count) return;
    *count = value;
    if (id == Currency::LevelPoint) MarkHoldingsChanged();
    Changes::Report(Change::Currency, id);
}

void AddCurrency(int id, int count) {
    if (const int* current = Goods->Count(id)) SetCurrency(id, ClampToInt(int64_t(*current) + count));
}

void AddLevelPoints(int count) {
    // Losses also come through here, with a negative count, and must not raise the flag.
    if (count > 0) player.hasNewPoints = true;
    AddCurrency(Currency::LevelPoint, count);
}

void AddBox(int id, int count) {
    AddClamped(inventory.boxes->counts[id], count);
    // RemoveBox takes this mark off when the last box is gone.
    inventory.boxMarks.Add(id);
    MarkHoldingsChanged();
}

const dBox* GetBox(int id) {
    return inventory.boxRows.Find(id);
}

int GetBoxCount(int id) {
    const int* count = inventory.boxes->counts.Find(id);
    return count ? *count : 0;
}

const OrderedMap<int, int>& GetBoxCounts() {
    return inventory.boxes->counts;
}

std::vector<nIdCnt> GetBoxList() {
    return inventory.boxes->GetPlayData();
}

}  // namespace DataHandler
