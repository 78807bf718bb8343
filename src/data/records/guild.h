#pragma once

#include <vector>

#include "data/records/conditions.h"
#include "data/records/goods.h"
#include "data/records/player.h"

// The player's state in a guild.
enum class eJoin { None = -1, NotJoined = 0, Joined = 1, Refused = 2, Banished = 3 };

// How a guild takes members.
enum class eJoinType { Free = 0, Approval = 1 };

// The rules for guilds.
struct dGuildSys {
    bool isOpen = false;
    int bgId = 0;     // of the raid
    int timeout = 0;  // of the raid
    int price = 0;    // gems to found one
    int facilityPrice = 0;
    int rewardExp = 0;  // guild experience of a daily attendance
    int rewardCount1 = 0;
    int rewardCount2 = 0;
    FIELDS(isOpen, bgId, timeout, price, facilityPrice, rewardExp, rewardCount1, rewardCount2)

    static dGuildSys BuiltIn();
};

struct dGuildLv {
    int id = 0;
    int exp = 0;  // at which it starts
    int maxUser = 0;
    FIELDS(id, exp, maxUser)

    static std::vector<dGuildLv> BuiltIn();
};

struct dGuildFacilityLv {
    int lv = 0;
    int exp = 0;
    int abilityValue = 0;  // millionths
    FIELDS(lv, exp, abilityValue)

    static std::vector<dGuildFacilityLv> BuiltIn();
};

// A mission for a guild's members.
struct dGuildQuest {
    int id = 0;
    eCondition condType = eCondition::None;
    int condValue = 0;
    std::vector<nReward> rewards;
    FIELDS(id, condType, condValue, rewards)

    static std::vector<dGuildQuest> BuiltIn();
};

// One of the raid boss's steps.
struct dGuildSosStep {
    BigInt atk;
    BigInt def;
    BigInt hp;
    FIELDS(atk, def, hp)

    static std::vector<dGuildSosStep> BuiltIn();
};

// What a band of guilds earns in the raid, by the member's own place.
struct dGuildRankRew {
    int minRank = 0;
    int maxRank = 0;
    bool isPercent = false;         // the bounds are percentiles
    std::vector<nReward> rewards1;  // members 1 to 3
    std::vector<nReward> rewards4;  // 4 to 10
    std::vector<nReward> rewards11;
    FIELDS(minRank, maxRank, isPercent, rewards1, rewards4, rewards11)
};

struct cGuild {
    int id = 0;
    eJoinType joinType = eJoinType::Free;
    int icon = 0;
    int color = 0;
    std::string name;
    std::string notice;
    int maxLv = 0;  // the highest level so far
    int lv = 0;     // 0: no guild
    int exp = 0;
    int memberCnt = 0;
    int joinListCnt = 0;
    FIELDS(id, joinType, icon, color, name, notice, maxLv, lv, exp, memberCnt, joinListCnt)
};

// The player's membership. A date that is missing in an answer means now, here and below.
struct cGuildPlay {
    int guildId = 0;  // -1 none
    int prevGuildId = 0;
    eAuthentication auth = eAuthentication::Normal;
    int totalAttend = 0;
    DateTime rejoinAt;    // earliest next application
    DateTime reattendAt;  // next attendance
    int reqGuildLv = 0;   // of the guild that was asked
    std::string reqGuildName;
    std::string msg;
    FIELDS(guildId, prevGuildId, auth, totalAttend, rejoinAt, reattendAt, reqGuildLv, reqGuildName, msg)

    static cGuildPlay BuiltIn();
};

struct cGuildMember {
    cGuildMember() = default;
    cGuildMember(const cGuildPlay& membership, const cPlayData& player);  // the player's own row

    std::string userCode;
    std::string playerName;
    int playerLv = 0;
    int playerIcon = 0;
    int playerTitle = 0;
    int costumeView = 0;
    int weaponView = 0;
    std::string msg;
    eAuthentication auth = eAuthentication::Normal;
    int totalAttend = 0;
    bool dailyQuest = false;  // took today's mission reward
    DateTime reattendAt;
    DateTime lastConnectAt;
    bool standIn = false;  // made up by the server
    FIELDS(userCode, playerName, playerLv, playerIcon, playerTitle, costumeView, weaponView, msg, auth,
           totalAttend, dailyQuest, reattendAt, lastConnectAt, standIn)
};

struct cGuildFacility {
    int facilityId = 0;  // 1 gun, 2 aid, 3 food, 4 cash
    int lv = 0;
    int exp = 0;
    FIELDS(facilityId, lv, exp)
};

// The player's contributions that are left today: a free and a paid one for each facility.
struct cGuildFacilityPlay {
    int gunAvail = 0;
    int gunAvailP = 0;
    int aidAvail = 0;
    int aidAvailP = 0;
    int foodAvail = 0;
    int foodAvailP = 0;
    int cashAvail = 0;
    int cashAvailP = 0;
    DateTime refreshAt;
    FIELDS(gunAvail, gunAvailP, aidAvail, aidAvailP, foodAvail, foodAvailP, cashAvail, cashAvailP, refreshAt)

    static cGuildFacilityPlay BuiltIn(DateTime nextDay);  // the game clock's next day boundary
};

// The player's progress in one mission.
struct cGuildQuestPlay {
    int sid = 0;
    int cond = 0;  // 2: the reward was taken
    int limitCnt = 0;
    int totalCnt = 0;
    DateTime refreshAt;
    FIELDS(sid, cond, limitCnt, totalCnt, refreshAt)
};

// A mission with the player's progress.
struct cGuildQuestTotal {
    cGuildQuestTotal() = default;
    explicit cGuildQuestTotal(const dGuildQuest& quest)
        : id(quest.id), condType(quest.condType), condValue(quest.condValue), rewards(quest.rewards) {}
    void SetPlay(const cGuildQuestPlay& play);

    int id = 0;
    eCondition condType = eCondition::None;
    int condValue = 0;
    std::vector<nReward> rewards;
    int cond = 0;
    int limitCnt = 0;
    int totalCnt = 0;
    DateTime refreshAt;
};

struct cGuildSos {
    int point = 0;
    FIELDS(point)
};

// The player's state in the raid.
struct cGuildSosPlay {
    int ticket = 0;
    int ticketUsed = 0;
    int seasonRewardState = 0;  // of the last season: 1 can be taken, 2 was taken
    int useTotalPreset = 0;
    int dailyPoint = 0;
    int totalPoint = 0;
    DateTime refreshAt;
    FIELDS(ticket, ticketUsed, seasonRewardState, useTotalPreset, dailyPoint, totalPoint, refreshAt)
};

struct dGuildRank {
    dGuildRank() = default;
    explicit dGuildRank(const cGuild& guild)
        : guildId(guild.id), icon(guild.icon), color(guild.color), name(guild.name), lv(guild.lv) {}

    int rank = 0;
    int guildId = 0;
    int icon = 0;
    int color = 0;
    std::string name;
    int lv = 0;
    int point = 0;
    FIELDS(rank, guildId, icon, color, name, lv, point)
};

struct dGuildMemberRank {
    int rank = 0;
    std::string userCode;
    std::string playerName;
    int playerIcon = 0;
    int playerLv = 0;
    eAuthentication auth = eAuthentication::Normal;
    int point = 0;
    int joinCnt = 0;  // raids fought
    FIELDS(rank, userCode, playerName, playerIcon, playerLv, auth, point, joinCnt)
};

// An application.
struct dGuildJoin {
    int id = 0;
    std::string userCode;
    int joinStatus = 0;
    std::string playerName;
    int playerLv = 0;
    int playerIcon = 0;
    int playerTitle = 0;
    bool standIn = false;  // made up by the server
    FIELDS(id, userCode, joinStatus, playerName, playerLv, playerIcon, playerTitle, standIn)
};
