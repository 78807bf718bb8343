#pragma once

#include "engine/draw/sprite.h"

enum class eAuthentication;

// The small pictures beside names in rankings and lists of members. Null means no picture.
namespace Emblems {

SpriteRef OfRank(int rank);              // Returns medals for ranks 1 to 3.
SpriteRef OfRole(eAuthentication role);  // Returns pictures for a guild's leader and officers.

}  // namespace Emblems
