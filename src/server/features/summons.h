#pragma once

#include "data/records/answers/player.h"
#include "data/records/common_records.h"
#include "data/records/gacha.h"
#include "server/call.h"

// Summons weapons, skills, pets and treasures, and grants the rewards of the summon levels.
namespace Summons {

// The number of draws comes from the request's path (Call::pathNumber).
Reply<nGoodsGet> Buy(Call& call, eGachaType type, const nGachaType& payment);
Reply<nGoodsGet> SummonForAdvertisement(Call& call, eGachaType type, const nGachaType& request);
Reply<nGoodsGet> ClaimReward(Call& call, eGachaType type, const nIdCnt& request);

}  // namespace Summons
