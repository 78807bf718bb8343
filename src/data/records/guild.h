#pragma once

#include <vector>

#include "data/records/conditions.h"
#include "data/records/goods.h"
#include "data/records/player.h"

// Whether the player is in a guild, or was refused or banished by one.
enum class eJoin { None = -1, NotJoined = 0, Joined = 1, Refused = 2, Banished = 3 };

// How a guild takes members.
enum class eJoinType { Free = 0, Approval = 1 };

// The rules for guilds.
struct dGuildSys {
    bool isOpen = false;
    int bgId = 0;           // The background of the raid.
    int timeout = 0;        // The duration of a raid, in seconds.
    int price = 0;          // The price to create a guild, in gems.
    int facilityPrice = 0;  // The price of a paid donation, in gems.
    int rewardExp = 0;      // The guild's experience for a member's daily attendance.
    int rewardCount1 = 0;   // The member's gems for it.
    int rewardCount2 = 0;   // The member's guild coins for it.
    FIELDS(isOpen, bgId, timeout, price, facilityPrice, rewardExp, rewardCount1, rewardCount2)

    static dGuildSys BuiltIn();
};

struct dGuildLv {
    int id = 0;
    int exp = 0;  // The experience at which the level starts.
    int maxUser = 0;
    FIELDS(id, exp, maxUser)

    static std::vector<dGuildLv> BuiltIn();
};

struct dGuildFacilityLv {
    int lv = 0;
    int exp = 0;           // The experience at which the level starts.
    int abilityValue = 0;  // The bonus that the facility gives to members, in millionths.
    FIELDS(lv, exp, abilityValue)

    static std::vector<dGuildFacilityLv> BuiltIn();
};

// A quest for a guild's members.
struct dGuildQuest {
    int id = 0;
    eCondition condType = eCondition::None;
    int condValue = 0;
    std::vector<nReward> rewards;
    FIELDS(id, condType, condValue, rewards)

    static std::vector<dGuildQuest> BuiltIn();
};

// A step in the health of the raid's boss, and the boss's strength during it.
struct dGuildSosStep {
    BigInt atk;
    BigInt def;
    BigInt hp;
    FIELDS(atk, def, hp)

    static std::vector<dGuildSosStep> BuiltIn();
};

// The rewards of a raid season for guilds from minRank to maxRank. They depend on the member's rank in the
// guild.
struct dGuildRankRew {
    int minRank = 0;
    int maxRank = 0;
    bool isPercent = false;          // The ranks are percentages of all guilds.
    std::vector<nReward> rewards1;   // Members of rank 1 to 3.
    std::vector<nReward> rewards4;   // Members of rank 4 to 10.
    std::vector<nReward> rewards11;  // All others.
    FIELDS(minRank, maxRank, isPercent, rewards1, rewards4, rewards11)
};

struct cGuild {
    int id = 0;
    eJoinType joinType = eJoinType::Free;
    int icon = 0;
    int color = 0;
    std::string name;
    std::string notice;
    int maxLv = 0;  // The highest level that its facilities can have. Equals `lv`.
    int lv = 0;     // 0 if there is no guild.
    int exp = 0;
    int memberCnt = 0;
    int joinListCnt = 0;  // The number of applications to join it.
    FIELDS(id, joinType, icon, color, name, notice, maxLv, lv, exp, memberCnt, joinListCnt)
};

// The player's membership in a guild.
struct cGuildPlay {
    int guildId = 0;      // -1 if the player is in no guild.
    int prevGuildId = 0;  // Not used.
    eAuthentication auth = eAuthentication::Normal;
    int totalAttend = 0;
    DateTime rejoinAt;    // The player can apply to a guild again from this time on.
    DateTime reattendAt;  // The time of the next attendance.
    int reqGuildLv = 0;   // The level of the guild to which the player has applied; -1 if there is none.
    std::string reqGuildName;
    std::string msg;
    FIELDS(guildId, prevGuildId, auth, totalAttend, rejoinAt, reattendAt, reqGuildLv, reqGuildName, msg)

    static cGuildPlay BuiltIn();
    bool HasJoinRequest() const { return reqGuildLv > 0; }
};

struct cGuildMember {
    cGuildMember() = default;
    cGuildMember(const cGuildPlay& membership, const cPlayData& player);  // The player as a member.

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
    bool dailyQuest = false;  // Has claimed today's reward for completing enough guild quests.
    DateTime reattendAt;
    DateTime lastConnectAt;
    bool standIn = false;  // Played by the server.
    FIELDS(userCode, playerName, playerLv, playerIcon, playerTitle, costumeView, weaponView, msg, auth,
           totalAttend, dailyQuest, reattendAt, lastConnectAt, standIn)
};

struct cGuildFacility {
    int facilityId = 0;  // Gun (1), aid (2), food (3) or cash (4).
    int lv = 0;
    int exp = 0;
    FIELDS(facilityId, lv, exp)
};

// The donations that the player can still make today. Each facility has a counter for free and one for paid
// donations (P), but the player can make only one paid donation a day.
struct cGuildFacilityPlay {
    int gunAvail = 0;
    int gunAvailP = 0;
    int aidAvail = 0;
    int aidAvailP = 0;
    int foodAvail = 0;
    int foodAvailP = 0;
    int cashAvail = 0;
    int cashAvailP = 0;
    DateTime refreshAt;  // The time when the counters are reset.
    FIELDS(gunAvail, gunAvailP, aidAvail, aidAvailP, foodAvail, foodAvailP, cashAvail, cashAvailP, refreshAt)

    static cGuildFacilityPlay BuiltIn(DateTime nextDay);
};

// The player's progress in a quest.
struct cGuildQuestPlay {
    int sid = 0;
    int cond = 0;      // 2 if the reward was claimed.
    int limitCnt = 0;  // Not used.
    int totalCnt = 0;  // How often it was claimed.
    DateTime refreshAt;
    FIELDS(sid, cond, limitCnt, totalCnt, refreshAt)
};

// A quest with the player's progress.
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

// The guild's points in the current raid season.
struct cGuildSos {
    int point = 0;
    FIELDS(point)
};

// The player's state in the raid.
struct cGuildSosPlay {
    int ticket = 0;
    int ticketUsed = 0;
    int seasonRewardState = 0;  // The reward of the last season: 1 can be claimed, 2 was claimed.
    int useTotalPreset = 0;     // The index of the chosen loadout.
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
    int joinCnt = 0;  // How many raids the member has fought in the season.
    FIELDS(rank, userCode, playerName, playerIcon, playerLv, auth, point, joinCnt)
};

// An application to join a guild.
struct dGuildJoin {
    int id = 0;
    std::string userCode;
    int joinStatus = 0;  // Not used.
    std::string playerName;
    int playerLv = 0;
    int playerIcon = 0;
    int playerTitle = 0;
    bool standIn = false;  // Played by the server.
    FIELDS(id, userCode, joinStatus, playerName, playerLv, playerIcon, playerTitle, standIn)
};
