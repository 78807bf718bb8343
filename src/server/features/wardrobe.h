#pragma once

#include "data/records/answers/costumes.h"
#include "data/records/costumes.h"
#include "server/call.h"

// Changes the outfit and the weapon skin that the hero wears.
namespace Wardrobe {

Reply<nCostumeReturn> WearOutfit(Call& call, const nIdCnt& request);
Reply<nCostumeReturn> WearWeaponSkin(Call& call, const nIdCnt& request);

}  // namespace Wardrobe
