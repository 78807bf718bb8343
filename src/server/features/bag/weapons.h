#pragma once

#include "data/records/answers/weapons.h"
#include "data/records/weapons.h"
#include "server/call.h"

// Equips and improves weapons.
namespace Weapons {

Reply<nIdLv> Equip(Call& call, const nIdLv& request);
Reply<nGearReturn> Enhance(Call& call, const nIdEnhance& request);
Reply<nGearReturn> Awaken(Call& call, const nIdCnt& request);
Reply<nGearReturn> Reroll(Call& call, const nIdSlot& request);         // Replaces extra abilities.
Reply<nGearComposeReturn> Combine(Call& call, const nIdCnt& request);  // Uses `cnt` copies.
Reply<nGearComposeReturn> CombineAll(Call& call, const nIdCnt& request);

}  // namespace Weapons
