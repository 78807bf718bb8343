/*
 * Translates the player's state and plain ids into the numbers and keys by which looks and
 * pictures are loaded.
 */
#include "assets/looks/hero_looks.h"

#include <algorithm>

#include "store/families/masks.h"
#include "store/families/player.h"

HeroLooks HeroLooks::OfPlayer() {
    return {.outfit = DataHandler::PlayCostume->outfitId,
            .weapon = DataHandler::PlayCostume->weaponId,
            .mask = Figures::MaskOfLevel(DataHandler::masks.state->lv)};
}

namespace Figures {

int MaskOfLevel(int maskLevel) {
    if (maskLevel <= 0) return 0;
    int mask = 0;
    for (const dMakeup& row : DataHandler::masks.effects) {  // Each row is one mask, worn up to level `lv`.
        ++mask;
        // The rows must rise by `lv`. If the first two end at 10 and 20, level 10 gives mask 1 and
        // level 11 gives mask 2. Levels beyond the last row keep the last mask.
        if (maskLevel <= row.lv) break;
    }
    return mask;
}

SpriteRef MaskPicture(int mask) {
    const AtlasRef atlas = Pictures::LoadAtlas("masks");
    return atlas && mask > 0 ? atlas->Get(std::to_string(mask)) : nullptr;
}

SpriteRef MaskQuarter(int mask, int quarter) {
    const AtlasRef atlas = Pictures::LoadAtlas("maskParts");
    // Quarter 2 of mask 7 is the picture "207".
    return atlas && mask > 0 ? atlas->Get(std::to_string(mask + 100 * quarter)) : nullptr;
}

std::string Monster(int id) {
    return "mon/" + std::to_string(id);
}

std::string Pet(int id) {
    constexpr int petWithOtherFigure = 33, otherFigure = 44;
    return "pet/" + std::to_string(id == petWithOtherFigure ? otherFigure : id);
}

std::string Robot(int robot, int level) {
    constexpr int levelsPerLook = 5, lookCount = 4;
    // Robot 2 at level 12 has the figure 1 * 4 + 3 = 7. From level 15 on, the look stays at the
    // fourth.
    return "guardian/" +
           std::to_string((robot - 1) * lookCount + std::clamp(level / levelsPerLook + 1, 1, lookCount));
}

}  // namespace Figures
