/*
 * Picks a sprite by name: rank 2 gives "ui/rank2", while rank 4 or an ordinary member gives null.
 */
#include "ui/goods/emblems.h"

#include "data/records/common_records.h"

SpriteRef Emblems::OfRank(int rank) {
    return rank >= 1 && rank <= 3 ? Pictures::FindSprite("ui/rank" + std::to_string(rank)) : nullptr;
}

SpriteRef Emblems::OfRole(eAuthentication role) {
    if (role == eAuthentication::Owner) return Pictures::FindSprite("ui/crown");
    return role == eAuthentication::Manager ? Pictures::FindSprite("ui/medal") : nullptr;
}
