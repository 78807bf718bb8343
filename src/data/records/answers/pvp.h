/*
 * The answers of the arena: joining a duel gives the opponent and both fighters' specs, reporting
 * it gives the rank, and claiming gives goods.
 */
#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/goods.h"
#include "data/records/pvp.h"
#include "data/records/ranking.h"

struct nPvpJoinReturn {
    std::optional<cPvpPlay> playPvp;
    int vsUserId = 0;  // "vs" means the opponent.
    std::optional<dPvpSpec> battleInfo;
    std::optional<dPvpSpec> vsBattleInfo;
    std::optional<dRank> vsRank;
    FIELDS(playPvp, vsUserId, battleInfo, vsBattleInfo, vsRank)
};

struct nPvpBattleReturn {
    std::optional<cPvpPlay> playPvp;
    std::optional<dRank> rankPvp;
    FIELDS(playPvp, rankPvp)
};

// Answers both ClaimDuelRewards and ClaimTierRewards, and has no field that tells them apart.
struct nPvpRewReturn {
    std::optional<cPvpPlay> playPvp;
    std::optional<cGoodsData> playCurrency;
    std::vector<nGoods> result;
    FIELDS(playPvp, playCurrency, result)
};
