#pragma once

#include "server/call.h"

// The levels of the monster book's entries and sets.
namespace Books {

Reply<nIdLv> Upgrade(Call& call, const nIdCnt& kills);
Reply<nIdLv> UpgradeSet(Call& call, const nIdCnt& request);

}  // namespace Books
