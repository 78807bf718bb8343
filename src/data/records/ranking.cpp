#include "data/records/ranking.h"

#include "engine/base/random.h"

dRankB dRankB::BuiltIn(int rank, const cPlayData& player) {
    return {.rank = rank,
            .userCode = player.userCode,
            .playerName = player.playerName,
            .playerIcon = player.playerIcon,
            .playerLv = player.playerLv,
            .playPoint = rank > 0 ? 90000 - Dice().IntInclusive(0, 9) - rank * 10 : 0,
            .costumeView = Dice().IntInclusive(1, 14),
            .weaponView = Dice().IntInclusive(1, 14)};
}
