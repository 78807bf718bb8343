/*
 * Counts what a player owns and changes it through Pay and Grant. A type and an id name the goods;
 * the field functions map them to the player's records, and FindCounters yields pointers to the
 * held and used numbers. Pay and Grant enter a change in the ledger before they touch the records,
 * and Grant also notes most goods in `player.news`, from which the answer to the client is
 * completed. Nothing here saves the player, so the caller has to.
 */
#include "server/goods.h"

#include <algorithm>

#include "data/records/currency.h"
#include "data/rules/ledger.h"
#include "data/rules/merged_goods.h"

namespace {

// The order must match the types from ArmorCap to ArmorGlove, because ArmorOf uses the distance
// from ArmorCap as the index.
constexpr Rows<cArmor> nPlayData::* ArmorParts[] = {&nPlayData::playArmorCap,  &nPlayData::playArmorUniform,
                                                    &nPlayData::playArmorBoot, &nPlayData::playArmorHelmet,
                                                    &nPlayData::playArmorVest, &nPlayData::playArmorGlove};

template <class T>
T& GetOrCreate(std::optional<T>& value) {
    return value ? *value : value.emplace();
}

// Includes Armor, which names no part, so its number and those of the parts must stay together.
bool IsArmor(int type) {
    return type >= GoodsType::Armor && type <= GoodsType::ArmorGlove;
}

// Returns the type under which goods are stored. Event coins have a second type.
int ResolveAlias(int type, int id) {
    // EventCoin::Trade becomes TradeCoin + 0, the next id TradeCoin + 1, and so on. The coin types
    // must therefore follow each other in the order of these ids.
    return type == GoodsType::EventCurrency && id >= EventCoin::Trade && id <= EventCoin::Roulette
               ? GoodsType::TradeCoin + id - EventCoin::Trade
               : type;
}

// Adds the goods to the list of what the current answer grants.
void ReportGrant(Player& player, int type, int id, const BigInt& count) {
    // Reports the type as it was granted, whereas the ledger gets the resolved one.
    MergedGoods::Add(GetOrCreate(player.news.granted), {type, id, count});
}

// Records the change in the ledger if the device owns these goods. Ignores all others.
void AddToLedger(Player& player, int type, int id, const BigInt& count) {
    Ledger::AddChange(GetOrCreate(player.play.playLedger), ResolveAlias(type, id), id, count);
}

// These three return the field in which a player's goods of a type are stored. Each returns null for types
// that are stored elsewhere.
Rows<nIdLvInfo> nPlayData::* CopiesField(int type) {
    switch (type) {
        case GoodsType::Weapon: return &nPlayData::playGearWeapon;
        case GoodsType::Treasure: return &nPlayData::playGearTreasure;
        // Spirits are the spare copies of a pet and are counted in the pet's row. A row can thus
        // exist before the player owns the pet, which is why ownership depends on `have`.
        case GoodsType::Pet:
        case GoodsType::PetSpirit: return &nPlayData::playPet;
        default: return nullptr;
    }
}

Rows<cSkill> nPlayData::* SkillsField(int type) {
    switch (type) {
        case GoodsType::ActiveSkill: return &nPlayData::playCharSkillActive;
        case GoodsType::PassiveSkill: return &nPlayData::playCharSkillPassive;
        default: return nullptr;
    }
}

Rows<int> nPlayData::* OwnedField(int type) {
    switch (type) {
        case GoodsType::Outfit: return &nPlayData::playCostumeOutfit;
        case GoodsType::WeaponSkin: return &nPlayData::playCostumeWeapon;
        case GoodsType::Icon: return &nPlayData::playProfileIcon;
        case GoodsType::Title: return &nPlayData::playProfileTitle;
        default: return nullptr;
    }
}

// The counters of goods that are stored as a number. Each is null if the player's records don't have it.
struct Counters {
    int* held = nullptr;
    int* used = nullptr;
};

template <class Record>
Counters TicketCounters(Record& record) {
    return {&record.ticket, &record.ticketUsed};
}

Counters CoinCounters(cEventItem& event) {
    return {&event.item, &event.itemUsed};
}

// Returns the counters of these goods in the player's records.
Counters FindCounters(Player& player, int type, int id) {
    nPlayData& play = player.play;
    if (const auto copies = CopiesField(type)) {
        nIdLvInfo* row = FindRow(play.*copies, id);
        // A missing row gives null, not a new row. Grant relies on the row having been added
        // before it asks for the counters.
        return {row ? &row->cnt : nullptr};
    }
    if (const auto skills = SkillsField(type)) {
        cSkill* skill = FindRow(play.*skills, id);
        return {skill ? &skill->haveCnt : nullptr};
    }
    switch (ResolveAlias(type, id)) {
        case GoodsType::Currency:
            return {GetOrCreate(play.playCurrency).Count(id), GetOrCreate(play.playCurrencyUsed).Count(id)};
        case GoodsType::NightCoin: return {&GetOrCreate(play.playHordeNight).grd};
        // The elements of a braced list are evaluated from left to right, so `playSupply` exists
        // by the time the second one reads it.
        case GoodsType::Supply: return {&GetOrCreate(play.playSupply).supply, &play.playSupply->supplyUsed};
        case GoodsType::Blueprint: return {&GetOrCreate(play.playSupply).blueprint};
        case GoodsType::GoldVaultTicket: return TicketCounters(GetOrCreate(play.playDgGold));
        case GoodsType::PetMeadowTicket: return TicketCounters(GetOrCreate(play.playDgPet));
        case GoodsType::StoneQuarryTicket: return TicketCounters(GetOrCreate(play.playDgReinStone));
        case GoodsType::BoltFactoryTicket: return TicketCounters(GetOrCreate(play.playDgAwakenStone));
        case GoodsType::MaskTempleTicket: return TicketCounters(GetOrCreate(play.playDgRelic));
        case GoodsType::ArenaTicket: return {&GetOrCreate(play.playPvp).ticket};
        case GoodsType::RaidTicket: return TicketCounters(player.raid);
        case GoodsType::TradeCoin: return CoinCounters(GetOrCreate(play.playEventTrade));
        case GoodsType::RaiseCoin: return CoinCounters(GetOrCreate(play.playEventRaise));
        case GoodsType::RouletteCoin: return CoinCounters(GetOrCreate(play.playEventRoulette));
        case GoodsType::Box: {
            nIdCnt* box = FindRow(play.playBox, id);
            return {box ? &box->cnt : nullptr};
        }
        default: return {};
    }
}

bool HasArmor(const Player& player, int id) {
    return std::ranges::any_of(ArmorParts, [&](auto part) {
        const Rows<cArmor>& pieces = player.play.*part;
        return pieces && std::ranges::find(*pieces, id, &cArmor::id) != pieces->end();
    });
}

void RemoveArmor(Player& player, int id) {
    // The id doesn't tell the part, so the lists of all parts are searched.
    for (const auto part : ArmorParts)
        std::erase_if(GetOrCreate(player.play.*part), [id](const cArmor& piece) { return piece.id == id; });
    // Puts -1 in place of the piece, so that no preset names armor that is gone.
    for (auto& preset : GetOrCreate(player.play.playUser).armorPresets) std::ranges::replace(preset, id, -1);
}

// Grants armor of a level. GoodsType::Armor doesn't name a part, so such pieces are of each part in turn.
void GrantArmorByLevel(Player& player, int type, int level, int count) {
    level = std::clamp(level, 1, Rarities::Highest * Rarities::HighestGrade);
    for (int i = 0; i < count; i++) {
        // GrantArmor raises `armorsGranted` with each piece, which moves on to the next part. With
        // 7 granted so far, 7 % 6 = 1 picks the second part.
        const int part = type != GoodsType::Armor
                             ? type
                             : GoodsType::ArmorCap + player.armorsGranted % int(std::size(ArmorParts));
        // Each rarity spans HighestGrade levels. If that were 4, level 6 would give rarity 5 / 4 +
        // 1 = 2 and grade 5 % 4 + 1 = 2. The clamp above keeps both within their range.
        GetOrCreate(player.news.grantedArmor)
            .push_back(GrantArmor(player, {.type = part,
                                           .rarity = (level - 1) / Rarities::HighestGrade + 1,
                                           .grade = (level - 1) % Rarities::HighestGrade + 1,
                                           .lv = level}));
    }
}

void PayGems(Player& player, int count) {
    cGoodsData &goods = GetOrCreate(player.play.playCurrency),
               &used = GetOrCreate(player.play.playCurrencyUsed);
    // Free gems go first: paying 50 with 30 free ones takes 30 free and 20 paid. Pay must have
    // checked the sum before, or `diaPaid` would fall below 0.
    const int free = std::min(count, goods.diaFree), paid = count - free;
    goods.diaFree -= free;
    goods.diaPaid -= paid;
    AddClamped(used.diaFree, free);
    AddClamped(used.diaPaid, paid);
}

// Makes the player the owner of the item itself. Returns whether that uses up one of the granted copies.
bool GrantFirstCopy(Player& player, int type, int id) {
    nPlayData& play = player.play;
    // If the player already owns the item, all granted copies are spares.
    if (Owns(player, type, id)) return false;
    // Spirits alone don't make the player an owner, so they fall through to the last branch. For a
    // pet, the row may already hold spirits, and their count is kept.
    if (const auto copies = CopiesField(type); copies && type != GoodsType::PetSpirit) {
        nIdLvInfo& row = FindOrAddRow(play.*copies, id);
        row.have = true;
        row.lv = row.awaken = 1;
        row.extras = {-1, -1, -1};
    } else if (const auto skills = SkillsField(type)) {
        cSkill& skill = FindOrAddRow(play.*skills, id);
        skill.have = true;
        skill.level = skill.awakenLevel = 1;
    } else if (const auto owned = OwnedField(type)) {
        GetOrCreate(play.*owned).push_back(id);
    } else if (type == GoodsType::Robot) {
        // A robot at level 0 has a row but isn't owned. That row is removed first, so that the
        // robot isn't listed twice.
        std::erase_if(GetOrCreate(play.playRobot),
                      [id](const cPlayRobot& robot) { return robot.type == id; });
        play.playRobot->push_back({.type = id, .lv = 1, .have = true});
    } else if (type == GoodsType::AdsRemove) {
        GetOrCreate(play.playUser).adRemove = true;
    } else {
        // Goods that are merely counted have no first copy, so the whole amount goes to their
        // counter.
        return false;
    }
    return true;
}

}  // namespace

bool Owns(const Player& player, int type, int id) {
    const nPlayData& play = player.play;
    const auto have = [](const auto* row) { return row && row->have; };
    if (const auto copies = CopiesField(type)) return have(FindRow(play.*copies, id));
    if (const auto skills = SkillsField(type)) return have(FindRow(play.*skills, id));
    if (const auto owned = OwnedField(type)) return play.*owned && std::ranges::count(*(play.*owned), id) > 0;
    if (type == GoodsType::Robot)
        return play.playRobot && std::ranges::any_of(*play.playRobot, [id](const cPlayRobot& robot) {
                   return robot.type == id && robot.lv > 0;
               });
    if (type == GoodsType::AdsRemove) return play.playUser && play.playUser->adRemove;
    // Here the id is that of a single piece, while Grant takes the id of armor as its level.
    return IsArmor(type) && HasArmor(player, id);
}

BigInt HeldAmount(const Player& player, int type, int id) {
    if (IsArmor(type)) return HasArmor(player, id) ? 1 : 0;
    if (type == GoodsType::Currency && player.play.playCurrency) {
        const cGoodsData& goods = *player.play.playCurrency;
        if (id == Currency::Gold) return goods.gold;
        // The conversion to BigInt comes before the addition, so the sum of the two can't overflow
        // an int.
        if (id == Currency::Gems) return BigInt(goods.diaPaid) + goods.diaFree;
    }
    // The cast is safe: FindCounters only adds missing records, and a loaded or new player has them all.
    const int* held = FindCounters(const_cast<Player&>(player), type, id).held;
    // Goods without a counter count as 0, so Pay refuses any positive amount of them.
    return held ? *held : 0;
}

bool Pay(Player& player, int type, int id, const BigInt& count) {
    // A negative count would turn a payment into a grant. Nothing has been changed when this
    // returns false.
    if (count.Sign() < 0 || HeldAmount(player, type, id) < count) return false;
    // Paying nothing succeeds, even for goods that the player lacks, and leaves the ledger alone.
    if (count.Sign() == 0) return true;
    AddToLedger(player, type, id, -count);
    if (IsArmor(type)) {
        RemoveArmor(player, id);
    } else if (type == GoodsType::Currency && id == Currency::Gold) {
        player.play.playCurrency->gold -= count;
        player.play.playCurrency->goldUsed += count;
    } else if (type == GoodsType::Currency && id == Currency::Gems) {
        PayGems(player, count.ToInt());
    } else {
        const Counters paid = FindCounters(player, type, id);
        if (paid.held) AddClamped(*paid.held, -count);
        if (paid.used) AddClamped(*paid.used, count);
    }
    // The totals of used currencies are sent only if a currency was paid.
    if (type == GoodsType::Currency) player.news.playCurrencyUsed = player.play.playCurrencyUsed;
    return true;
}

void Grant(Player& player, int type, int id, const BigInt& count) {
    if (count.Sign() <= 0) return;
    nPlayData& play = player.play;
    AddToLedger(player, type, id, count);
    // The id of granted armor is its level.
    if (IsArmor(type)) return GrantArmorByLevel(player, type, id, count.ToInt());
    if (type == GoodsType::Currency && id == Currency::Gold) {
        // Gold is a BigInt, so it can't go through the int counters of FindCounters.
        GetOrCreate(play.playCurrency).gold += count;
        return;
    }
    // The answer contains the amounts of all currencies in `playCurrency`.
    if (type != GoodsType::Currency) ReportGrant(player, type, id, count);
    if (type == GoodsType::Exp) GetOrCreate(play.playUser).playerExp += count;
    // Gems granted without a kind are added to the free ones. The ledger has already recorded them
    // under the id of Gems.
    if (type == GoodsType::Currency && id == Currency::Gems) id = Currency::FreeGems;
    // Spirits and boxes need their row now, because GrantFirstCopy doesn't add one for them and
    // FindCounters only looks for it.
    if (type == GoodsType::PetSpirit) FindOrAddRow(play.playPet, id);
    if (type == GoodsType::Box) FindOrAddRow(play.playBox, id);
    // Three copies of a new weapon make the player its owner and leave 2 spares; if he had it
    // already, all 3 are spares.
    const BigInt spares = GrantFirstCopy(player, type, id) ? count - 1 : count;
    // Looked up only now, because GrantFirstCopy may have added the row that the pointer leads
    // into. Spares without a counter, such as those of an outfit, are dropped.
    if (int* held = FindCounters(player, type, id).held) AddClamped(*held, spares);
}

void Grant(Player& player, const std::vector<nReward>& rewards) {
    for (const nReward& reward : rewards)
        Grant(player, reward.rewardType, reward.rewardId, reward.rewardCount);
}

void Grant(Player& player, const std::vector<nGoods>& goods) {
    for (const nGoods& item : goods) Grant(player, item.propertyType, item.propertyId, item.propertyCount);
}

std::vector<cArmor>& ArmorOf(Player& player, int part) {
    // A type outside the parts is moved to the nearest one, so Armor, which lies below ArmorCap,
    // gives the list of caps.
    return GetOrCreate(
        player.play.*
        ArmorParts[std::clamp(part, GoodsType::ArmorCap, GoodsType::ArmorGlove) - GoodsType::ArmorCap]);
}

cArmor& GrantArmor(Player& player, cArmor piece) {
    // The count only grows here, so the id of a removed piece isn't given to a new one.
    piece.id = ++player.armorsGranted;
    // The returned reference holds only until the list of this part changes again.
    return ArmorOf(player, piece.type).emplace_back(std::move(piece));
}
