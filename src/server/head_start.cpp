/*
 * Checks and applies the extras that a new player may start with. IsValid tries the stage, the
 * level and the goods against the master tables, and ApplyTo then changes the player in a fixed
 * order: the rich set first, then the stage and the level, then the listed goods, then the
 * caller's own edit. Later steps therefore win over earlier ones. ApplyTo needs a player whose
 * `playUser` is already filled, which NewPlayer ensures by calling CompletePlayer before it.
 */
#include "server/head_start.h"

#include <fmt/format.h>

#include <algorithm>

#include "data/records/currency.h"
#include "server/goods.h"
#include "server/tables/master_tables.h"

namespace {

constexpr int Plenty = 100'000, Spares = 30, RichLevel = 100;

// Grants 31 of each row: the first copy is the item itself, and 30 remain as spares. The bound is
// written as `i + 1 < size`, because `size - 1` would wrap around for an empty table. With five
// rows, the first four are granted.
template <class Row>
void GrantAllButLast(Player& player, int type, const Rows<Row>& table) {
    for (size_t i = 0; i + 1 < table->size(); i++) Grant(player, type, (*table)[i].id, 1 + Spares);
}

int StageThatOpensAll(const dConst& rules) {
    return std::max({rules.bookOpenStage, rules.gearTreasureOpenStage, rules.SkillOpenStage,
                     rules.makeupOpenStage, rules.gearConsumeOpenStage, rules.petOpenStage,
                     rules.pvpOpenStage, rules.guildOpenStage, rules.arcadeOpenStage,
                     rules.hordeNightOpenStage, rules.chatOpenStage, rules.towerOpenStage});
}

void MakeRich(Player& player, const nSystemData& tables) {
    player.play.playUser->clearStage = StageThatOpensAll(*tables.constData);
    player.play.playUser->playerLv = RichLevel;
    // Relies on the ids from FreeGems to Mileage being consecutive.
    for (int currency = Currency::FreeGems; currency <= Currency::Mileage; currency++)
        Grant(player, GoodsType::Currency, currency, Plenty);
    Grant(player, GoodsType::Currency, Currency::Gold, BigInt::PowerOfTen(12));
    for (const int type : {GoodsType::NightCoin, GoodsType::Blueprint, GoodsType::TradeCoin,
                           GoodsType::RaiseCoin, GoodsType::RouletteCoin})
        Grant(player, type, 0, Plenty);
    for (const int type : {GoodsType::Supply, GoodsType::GoldVaultTicket, GoodsType::PetMeadowTicket,
                           GoodsType::StoneQuarryTicket, GoodsType::BoltFactoryTicket,
                           GoodsType::MaskTempleTicket, GoodsType::ArenaTicket, GoodsType::RaidTicket})
        Grant(player, type, 0, Spares);
    for (const dBox& box : *tables.sysBox) Grant(player, GoodsType::Box, box.id, Spares);
    // Takes every second level from 1, so a highest level of 20 would give 1, 3, 5 and so on up to
    // 19.
    for (int level = 1; level <= Rarities::Highest * Rarities::HighestGrade; level += 2)
        Grant(player, GoodsType::Armor, level, 1);  // Armor is granted by level, not by id.
    GrantAllButLast(player, GoodsType::Weapon, tables.sysGearWeapon);
    GrantAllButLast(player, GoodsType::Treasure, tables.sysGearTreasure);
    GrantAllButLast(player, GoodsType::Pet, tables.sysPet);
    GrantAllButLast(player, GoodsType::ActiveSkill, tables.sysCharSkillActive);
    GrantAllButLast(player, GoodsType::PassiveSkill, tables.sysCharSkillPassive);
    GrantAllButLast(player, GoodsType::Outfit, tables.sysCostumeOutfit);
    GrantAllButLast(player, GoodsType::WeaponSkin, tables.sysCostumeWeapon);
}

}  // namespace

bool HeadStart::IsValid(const MasterTables& tables, std::string& error) const {
    if (stage != 0 && !tables.HasStage(stage)) {
        error = fmt::format("There is no stage {}", stage);
        return false;
    }
    // The highest level itself is allowed.
    if (const int maxLevel = tables.Data().constData->playerMaxLv; level > maxLevel) {
        error = fmt::format("The highest level is {}", maxLevel);
        return false;
    }
    return tables.ReadGoods(goods, error).has_value();
}

void HeadStart::ApplyTo(Player& player, const MasterTables& tables) const {
    if (rich) MakeRich(player, tables.Data());
    cPlayData& user = *player.play.playUser;
    // Comes after MakeRich, which sets the same fields: `rich` with `level` 30 ends at level 30,
    // not 100.
    if (stage > 0) user.clearStage = user.curStage = stage;
    if (level > 0) user.playerLv = level;
    std::string error;
    if (const auto rewards = tables.ReadGoods(goods, error)) Grant(player, *rewards);
    // An empty std::function would throw if it were called.
    if (edit) edit(player);
}
