#pragma once

#include "engine/draw/sprite.h"

enum class eAuthentication;

// The small pictures beside names in rankings and lists of members. Null where there is none.
namespace Emblems {

SpriteRef OfRank(int rank);              // the first three have medals
SpriteRef OfRole(eAuthentication role);  // a guild's owner and its managers

}  // namespace Emblems
