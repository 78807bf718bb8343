/*
 * Holds the answers to the guild requests. Many are built from the same parts: the player's
 * currencies, his own state in the guild (playGuild) and the state that all members share (guild).
 * Larger answers add the facilities and members as lists, smaller ones a single record of what
 * changed. The names of the parts stay the same across the answers.
 */
#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "data/records/currencies.h"
#include "data/records/goods.h"
#include "data/records/guild.h"

struct nGuildInfo {
    // The player's state and role. If `prev…` differs from `cur…`, the guild screen announces the change.
    eJoin curJoin = eJoin::NotJoined;
    // The defaults of each pair are equal, so an answer without these fields announces no change.
    eJoin prevJoin = eJoin::NotJoined;
    eAuthentication curAuth = eAuthentication::Normal;
    eAuthentication prevAuth = eAuthentication::Normal;
    std::optional<cGuildPlay> playGuild;
    std::optional<cGuild> guild;
    std::vector<cGuildFacility> guildFacility;
    std::vector<cGuildMember> guildMembers;
    // The player's own part in the SOS; guildSos is the part of the whole guild.
    std::optional<cGuildSosPlay> playGuildSos;
    std::optional<cGuildSos> guildSos;
    FIELDS(curJoin, prevJoin, curAuth, prevAuth, playGuild, guild, guildFacility, guildMembers, playGuildSos,
           guildSos)
};

// The full state after a change, with the lists of facilities and members. Unlike nGuildInfo, it
// has no roles to compare.
struct nGuildReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cGuildPlay> playGuild;
    std::optional<cGuild> guild;
    std::vector<cGuildFacility> guildFacility;
    std::vector<cGuildMember> guildMembers;
    FIELDS(playCurrency, playGuild, guild, guildFacility, guildMembers)
};

// Like nGuildReturn, but without the lists. An absent list can't be told from an empty one, so a
// separate type makes clear that none is meant.
struct nGuildSimpleReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cGuildPlay> playGuild;
    std::optional<cGuild> guild;
    FIELDS(playCurrency, playGuild, guild)
};

struct nGuildListReturn {
    std::vector<cGuild> result;
    FIELDS(result)
};

struct nGuildDetailReturn {
    // The levels come without ids, so the position alone tells which facility each belongs to.
    std::vector<int> facilityLvs;  // In the order of the facilities' ids.
    std::vector<cGuildMember> guildMembers;
    FIELDS(facilityLvs, guildMembers)
};

struct nGuildJoinListReturn {
    // Optional, since the list of applicants can also come without an accepted member.
    std::optional<cGuildMember> member;  // The member who was accepted.
    std::vector<dGuildJoin> joinList;
    FIELDS(member, joinList)
};

struct nGuildQuestReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cGuildPlay> playGuild;
    std::optional<cGuild> guild;
    // The guild's quests, in a list under the name playGuildMission.
    std::vector<cGuildQuestPlay> playGuildMission;
    FIELDS(playCurrency, playGuild, guild, playGuildMission)
};

struct nGuildFacilityReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cGoodsData> playCurrencyUsed;
    // One facility, where nGuildReturn has a list under the same name.
    std::optional<cGuildFacility> guildFacility;
    std::optional<cGuildFacilityPlay> playFacility;
    FIELDS(playCurrency, playCurrencyUsed, guildFacility, playFacility)
};

// The SOS states have the same names as in nGuildInfo; the rewards and the currencies come on top.
struct nGuildSosResultReturn {
    std::optional<cGuildSosPlay> playGuildSos;
    std::optional<cGuildSos> guildSos;
    std::optional<cGoodsData> playCurrency;
    std::vector<nGoods> rewards;
    FIELDS(playGuildSos, guildSos, playCurrency, rewards)
};

struct nGuildRank {
    std::vector<dGuildRankRew> rankReward;
    // Optional, since a guild can be without a rank.
    std::optional<dGuildRank> myRank;
    // Comes separately because topRank needn't list every guild, so its size can't stand for this
    // number.
    int totalRank = 0;  // The number of ranked guilds.
    std::vector<dGuildRank> topRank;
    // The same for the last season.
    int totalRankPrev = 0;
    std::vector<dGuildRank> topRankPrev;
    FIELDS(rankReward, myRank, totalRank, topRank, totalRankPrev, topRankPrev)
};

struct nGuildMemberRank {
    std::vector<dGuildMemberRank> topRank;
    FIELDS(topRank)
};
