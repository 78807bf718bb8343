#pragma once

#include "data/records/answers/player.h"
#include "data/records/gacha.h"
#include "data/records/shapes.h"
#include "server/call.h"

// Summons weapons, skills, pets and treasures, and grants the rewards of the summon levels.
namespace Summons {

Reply<nGoodsGet> Buy(Call& call, eGachaType type, const nGachaType& payment);
Reply<nGoodsGet> ForAdvertisement(Call& call, eGachaType type);
Reply<nGoodsGet> ClaimReward(Call& call, eGachaType type);

// The handlers of one kind of summon, for the table of routes.
template <eGachaType type>
struct Of {
    static auto Bought(Call& call, const nGachaType& body) { return Buy(call, type, body); }
    static auto Watched(Call& call, const nGachaType&) { return ForAdvertisement(call, type); }
    static auto Reward(Call& call, const nIdCnt&) { return ClaimReward(call, type); }
};

}  // namespace Summons
