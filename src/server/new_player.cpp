#include "server/new_player.h"

#include <fmt/format.h>

#include "server/tables/master_tables.h"

uint32_t HashOf(std::string_view text) {
    uint32_t hash = 2166136261;
    for (const char c : text) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619;
    return hash;
}

Player NewPlayer(Call& call, int server) {
    Player player;
    nPlayData& play = player.play;
    const auto code = static_cast<uint32_t>(call.dice.Next()) ^ HashOf(call.account);
    play.playUser = cPlayData{.server = server,
                              .userCode = fmt::format("{:08X}", code),
                              .playerName = fmt::format("BWK{:X}", code & 0xFFFF),
                              .curStage = 101,
                              .lastTime = call.now};
    play.playCurrency = cGoodsData{.lastTime = call.now};
    play.playCurrencyUsed = cGoodsData{};
    play.playCostumeInfo = cPlayCostume{};
    play.playAwaken = cAwakenData{};
    play.playSupply =
        cSupplyData{.supplyLv = 1, .upgradeLv = 1, .lastSupplyTime = call.now, .upgradeTime = call.now};
    play.playArcade = cArcadePlay{};
    play.playMakeup = cMakeup{};
    play.playDgAwaken = cPlayerDungeonInfo{.lv = 1};
    play.playDgRelic = cPlayerDungeonInfo{.lv = 1};
    play.playTower = cTowerPlay{};
    play.playRecordTotal = cTotalRecord{};
    play.playRecordDaily = cDailyRecord{};
    play.playGuildFacility = cGuildFacilityPlay{};
    play.playEventReward = cRewardEvent{};
    play.playEventTrade = play.playEventRaise = play.playEventRoulette = cEventItem{};
    play.playPvp = cPvpPlay{};
    play.rankPvp = dRank{};
    return player;
}
