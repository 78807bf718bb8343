/*
 * Lists the record types of the game modes, such as arcade, dungeons, guilds and PvP, along with
 * those for chat, notices, ranking and stages, so that parameterized tests can handle them without
 * knowing the C++ types. An entry carries a name, a field table and a function that makes a
 * default object. RecordTypes() in round_trip_test.cpp joins this list with AccountRecords() and
 * GrowthRecords() and runs its tests on the result. It also compares the joined names with the
 * structs it finds in the headers, so a record added to a header has to enter one of the three
 * lists too.
 */
#include "data/records/answers/arcade.h"
#include "data/records/answers/dungeons.h"
#include "data/records/answers/guild.h"
#include "data/records/answers/night_survival.h"
#include "data/records/answers/pvp.h"
#include "data/records/answers/ranking.h"
#include "data/records/answers/stages.h"
#include "data/records/answers/tower.h"
#include "tests/data/records/record_types.h"

#include "data/records/arcade.h"
#include "data/records/chat.h"
#include "data/records/dungeons.h"
#include "data/records/guild.h"
#include "data/records/night_survival.h"
#include "data/records/notices.h"
#include "data/records/player_info.h"
#include "data/records/pvp.h"
#include "data/records/ranking.h"
#include "data/records/stages.h"
#include "data/records/tower.h"

// Builds a new list on each call. The entries refer to the field tables that FieldsOf gives and
// don't copy them, so the tables must outlive the entries. A name may occur just once in the three
// lists, because GoogleTest refuses two parameterized tests with the same name. The order here
// only decides the order of the tests.
std::vector<RecordType> ModeRecords() {
    // RECORD quotes its argument to get the name, so the type must be spelled as it is after
    // "struct" in its header: RECORD(dArcadeSys) gives "dArcadeSys". It also calls make_shared
    // without arguments, so a type listed here needs a default constructor.
    return {RECORD(dArcadeSys),
            RECORD(cArcadePlay),
            RECORD(nArcadeInfo),
            RECORD(nArcadePrevSeason),
            RECORD(nArcadeResultReturn),
            RECORD(BlockUser),
            RECORD(BlockUsers),
            RECORD(nChatMessage),
            RECORD(nChatNews),
            RECORD(nChatMessageRequest),
            RECORD(nChatReport),
            RECORD(nMon),
            RECORD(nDiffRew),
            RECORD(dDungeonInfo),
            RECORD(cPlayerDungeonInfo),
            RECORD(nDungeonTryInfo),
            RECORD(nDungeonResultReturn),
            RECORD(dGuildSys),
            RECORD(dGuildLv),
            RECORD(dGuildFacilityLv),
            RECORD(dGuildQuest),
            RECORD(dGuildSosStep),
            RECORD(dGuildRankRew),
            RECORD(cGuild),
            RECORD(cGuildPlay),
            RECORD(cGuildMember),
            RECORD(cGuildFacility),
            RECORD(cGuildFacilityPlay),
            RECORD(cGuildQuestPlay),
            RECORD(cGuildSos),
            RECORD(cGuildSosPlay),
            RECORD(dGuildRank),
            RECORD(dGuildMemberRank),
            RECORD(dGuildJoin),
            RECORD(nGuildInfo),
            RECORD(nGuildReturn),
            RECORD(nGuildSimpleReturn),
            RECORD(nGuildListReturn),
            RECORD(nGuildDetailReturn),
            RECORD(nGuildJoinListReturn),
            RECORD(nGuildQuestReturn),
            RECORD(nGuildFacilityReturn),
            RECORD(nGuildSosResultReturn),
            RECORD(nGuildRank),
            RECORD(nGuildMemberRank),
            RECORD(cHordeNight),
            RECORD(cHordeNightEnhance),
            RECORD(dHordeNightLevels),
            RECORD(HordeNightSelection),
            RECORD(dHordeNightArea),
            RECORD(dHordeNightEnhance),
            RECORD(HordeNightRew),
            RECORD(RequestHNResult),
            RECORD(RequestHNBonus),
            RECORD(nPotionRequest),
            RECORD(HordeNightPotionReturn),
            RECORD(HordeNightEquipReturn),
            RECORD(dNotice),
            RECORD(dNoticeDatas),
            RECORD(dChatNotice),
            RECORD(dChatNoticeDatas),
            RECORD(nPlayerInfo),
            RECORD(cPvpPlay),
            RECORD(dPvpRew),
            RECORD(dPvpTier),
            RECORD(dPvp),
            RECORD(dPvpSpec),
            RECORD(nPvpJoinReturn),
            RECORD(nPvpBattleRequest),
            RECORD(nPvpBattleReturn),
            RECORD(nPvpRewReturn),
            RECORD(dRank),
            RECORD(nRank),
            RECORD(dRankB),
            RECORD(nRankB),
            RECORD(dRankRew),
            RECORD(nRankRewGetReturn),
            RECORD(dArea),
            RECORD(dAreaReward),
            RECORD(nStageRequest),
            RECORD(nStageReturn),
            RECORD(dMonster),
            RECORD(dBg),
            RECORD(dBgm),
            RECORD(dTowerFloor),
            RECORD(dTowerSys),
            RECORD(cTowerPlay),
            RECORD(dTowerWave),
            RECORD(dTowerEfc),
            RECORD(dTowerMon),
            RECORD(nTowerJoinReturn),
            RECORD(nTowerResultReturn)};
}
