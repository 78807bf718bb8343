/*
 * Supplies default rows for the guild tables and a starting membership, and copies data between
 * guild records. The tables come from small formulas, so a row's id or level follows from its
 * position. For a quest's view, a cGuildQuestTotal is first made from its dGuildQuest, then
 * SetPlay adds the player's progress.
 */
#include "data/records/guild.h"

#include "data/records/currency.h"
#include "engine/base/clock.h"
#include "engine/base/random.h"

dGuildSys dGuildSys::BuiltIn() {
    return {.isOpen = true,
            .bgId = 1,
            .timeout = 30,
            .price = 5000,
            .rewardExp = 5,
            .rewardCount1 = 50,
            .rewardCount2 = 10};
}

std::vector<dGuildLv> dGuildLv::BuiltIn() {
    std::vector<dGuildLv> rows;
    // The first row is {1, 0, 10} and the last is {10, 900, 19}, so a guild without experience is
    // at level 1.
    for (int i = 0; i < 10; i++) rows.push_back({i + 1, 100 * i, 10 + i});
    return rows;
}

std::vector<dGuildFacilityLv> dGuildFacilityLv::BuiltIn() {
    std::vector<dGuildFacilityLv> rows;
    // The bonus is in millionths: level 1 gives 1000000, which is 100%, and level 10 gives ten
    // times as much.
    for (int i = 0; i < 10; i++) rows.push_back({i + 1, 100 * i, 1000000 * (i + 1)});
    return rows;
}

std::vector<dGuildQuest> dGuildQuest::BuiltIn() {
    using enum eCondition;
    std::vector<dGuildQuest> rows = {{1,
                                      GuildQuestClearTotal,
                                      4,
                                      {{GoodsType::GuildExp, 0, 10},
                                       {GoodsType::Currency, Currency::FreeGems, 500},
                                       {GoodsType::Currency, Currency::GuildCoin, 100}}}};
    // The size is read before the row is added. One quest is already there, so these get the ids 2
    // to 5.
    for (auto kind : {GuildFacility, GuildSos, GuildShop, GuildChat})
        rows.push_back({int(rows.size()) + 1,
                        kind,
                        1,
                        {{GoodsType::Currency, Currency::FreeGems, 100},
                         {GoodsType::Currency, Currency::GuildCoin, 50}}});
    return rows;
}

std::vector<dGuildSosStep> dGuildSosStep::BuiltIn() {
    std::vector<dGuildSosStep> rows;
    // Health is 100 times the attack in each step: 10 and 1000 in the first.
    for (int i = 0; i < 15; i++) rows.push_back({BigInt::PowerOfTen(i + 1), 100, BigInt::PowerOfTen(i + 3)});
    return rows;
}

cGuildPlay cGuildPlay::BuiltIn() {
    DateTime today = Clock::SteadyNow().Date();
    cGuildPlay play;
    // -1 stands for no guild. The default of 0 would not.
    play.guildId = play.prevGuildId = -1;
    play.auth = eAuthentication::None;
    play.totalAttend = GameRandom().IntInclusive(1, 99);
    // The earliest time has always passed, so a new player needn't wait to apply.
    play.rejoinAt = DateTime::Min();
    play.reattendAt = today.AddHours(34);  // 10:00 UTC on the next day.
    return play;
}

// Fields that aren't listed, such as `msg`, `costumeView` and `lastConnectAt`, keep their
// defaults.
cGuildMember::cGuildMember(const cGuildPlay& membership, const cPlayData& player)
    : userCode(player.userCode),
      playerName(player.playerName),
      playerLv(player.playerLv),
      playerIcon(player.playerIcon),
      playerTitle(player.playerTitle),
      auth(membership.auth),
      totalAttend(membership.totalAttend),
      reattendAt(membership.reattendAt) {}

cGuildFacilityPlay cGuildFacilityPlay::BuiltIn(DateTime nextDay) {
    // The values are matched by position: eight counters, then `refreshAt`. A change to the order
    // of the fields must be made here too.
    return {1, 1, 1, 1, 1, 1, 1, 1, nextDay};
}

// `sid` isn't compared with `id`, so the caller must pass the progress of this very quest.
void cGuildQuestTotal::SetPlay(const cGuildQuestPlay& play) {
    cond = play.cond;
    limitCnt = play.limitCnt;
    totalCnt = play.totalCnt;
    refreshAt = play.refreshAt;
}
