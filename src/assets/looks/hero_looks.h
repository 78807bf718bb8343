#pragma once

#include <string>

#include "engine/draw/sprite.h"

// What a hero wears.
struct HeroLooks {
    int outfit = 1;
    int weapon = 1;  // The id of a weapon skin.
    int mask = 0;    // Masks count from 1; 0 is the bare face.

    static HeroLooks OfPlayer();
    bool operator==(const HeroLooks&) const = default;
};

// The keys of figures, and the pictures of masks.
namespace Figures {

int MaskOfLevel(int maskLevel);                // Returns 0 before the first level.
SpriteRef MaskPicture(int mask);               // A large picture of the whole mask.
SpriteRef MaskQuarter(int mask, int quarter);  // Quarters 0 and 1 are above, 2 and 3 below.

// These return keys of figures.
std::string Monster(int id);
std::string Pet(int id);
std::string Robot(int robot, int level);  // Each robot has figures of its own: one for every five levels.

}  // namespace Figures
