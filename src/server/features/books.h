#pragma once

#include "server/call.h"

// Levels up single books and sets of books in the Monster Book, which has a book for each kind of monster.
namespace Books {

// `kills` has the book's id and how often its monster was killed.
Reply<nIdLv> Upgrade(Call& call, const nIdCnt& kills);
Reply<nIdLv> UpgradeSet(Call& call, const nIdCnt& request);

}  // namespace Books
