/*
 * Makes up an arcade ranking row from the player's profile and random looks.
 */
#include "data/records/ranking.h"

#include "engine/base/random.h"

dRankB dRankB::BuiltIn(int rank, const cPlayData& player) {
    // Rank 3 scores 89961 to 89970, above rank 4's 89951 to 89960.
    return {.rank = rank,
            .userCode = player.userCode,
            .playerName = player.playerName,
            .playerIcon = player.playerIcon,
            .playerLv = player.playerLv,
            .playPoint = rank > 0 ? 90000 - GameRandom().IntInclusive(0, 9) - rank * 10 : 0,
            .costumeView = GameRandom().IntInclusive(1, 14),
            .weaponView = GameRandom().IntInclusive(1, 14)};
}
