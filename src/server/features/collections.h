#pragma once

#include "data/records/costumes.h"
#include "server/call.h"

// The monster book's levels, and the looks that the hero wears.
namespace Collections {

Reply<nIdLv> UpgradeBook(Call& call, const nIdCnt& kills);
Reply<nIdLv> UpgradeBookSet(Call& call, const nIdCnt& request);
Reply<nCostumeReturn> WearOutfit(Call& call, const nIdCnt& request);
Reply<nCostumeReturn> WearWeaponLook(Call& call, const nIdCnt& request);

}  // namespace Collections
