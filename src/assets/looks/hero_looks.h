#pragma once

#include <string>

#include "engine/draw/sprite.h"

// What a hero wears.
struct HeroLooks {
    int outfit = 1;
    int weapon = 1;  // of the weapon skins
    int mask = 0;    // from 1; 0 is the bare face

    static HeroLooks OfPlayer();
    bool operator==(const HeroLooks&) const = default;
};

// Which figure or picture stands for what players own.
namespace Figures {

int MaskOfLevel(int maskLevel);             // none before the first level
SpriteRef MaskPicture(int mask);            // large enough for a screen's detail pane
SpriteRef MaskQuarter(int mask, int part);  // 0 and 1 above, 2 and 3 below

// Keys of skeletons.
std::string Monster(int id);
std::string Pet(int id);
std::string Guardian(int robot, int level);  // each robot has figures of its own, one for five levels

}  // namespace Figures
