#include "server/head_start.h"

#include <algorithm>

#include "server/goods.h"
#include "server/tables/master_tables.h"

namespace {

using namespace cGoods;

constexpr int Plenty = 100'000, Spares = 30, RichLevel = 100;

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
    for (int currency = CDiaF; currency <= CMileage; currency++) Grant(player, TCurrency, currency, Plenty);
    Grant(player, TCurrency, CGold, BigInt::PowerOfTen(12));
    for (const int type : {THNCoin, TBlueprint, TEventTrade, TEventRaise, TEventRoulette})
        Grant(player, type, 0, Plenty);
    for (const int type : {TSupply, TDgTicketGold, TDgTicketPet, TDgTicketEnhance, TDgTicketAwaken,
                           TDgTicketRelic, TPvpTicket, TSosTicket})
        Grant(player, type, 0, Spares);
    for (const dBox& box : *tables.sysBox) Grant(player, TBox, box.id, Spares);
    for (int level = 1; level <= RMax * GMax; level += 2) Grant(player, TArmor, level, 1);
    GrantAllButLast(player, TBagWeapon, tables.sysGearWeapon);
    GrantAllButLast(player, TTreasure, tables.sysGearTreasure);
    GrantAllButLast(player, TPet, tables.sysPet);
    GrantAllButLast(player, TSkillActive, tables.sysCharSkillActive);
    GrantAllButLast(player, TSkillPassive, tables.sysCharSkillPassive);
    GrantAllButLast(player, TCosCloth, tables.sysCostumeOutfit);
    GrantAllButLast(player, TCosWeapon, tables.sysCostumeWeapon);
}

}  // namespace

void HeadStart::GiveTo(Player& player, const MasterTables& tables) const {
    if (rich) MakeRich(player, tables.Data());
    cPlayData& user = *player.play.playUser;
    if (stage > 0) user.clearStage = user.curStage = stage;
    if (level > 0) user.playerLv = level;
    std::string error;
    if (const auto rewards = tables.ReadGoods(goods, error)) Grant(player, *rewards);
    if (edit) edit(player);
}
