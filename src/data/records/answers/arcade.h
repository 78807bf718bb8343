/*
 * Holds the answers about the arcade. Those that also bring a ranking inherit its fields from
 * nRankB, and FIELDS_AFTER joins them to their own.
 */
#pragma once

#include <vector>

#include "data/records/arcade.h"
#include "data/records/ranking.h"

struct nArcadeInfo : nRankB {
    std::optional<dArcadeSys> arcade;
    std::optional<cArcadePlay> playArcade;
    FIELDS_AFTER(nRankB, arcade, playArcade)
};

struct nArcadePrevSeason : nRankB {
    std::vector<dRankRew> rankReward;
    FIELDS_AFTER(nRankB, rankReward)
};

/* The answer after a run, which has the player's arcade state without any ranking. */
struct nArcadeResultReturn {
    std::optional<cArcadePlay> playArcade;
    FIELDS(playArcade)
};
