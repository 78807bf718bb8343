#include "assets/looks/hero_looks.h"

#include "data/store/makeup.h"
#include "data/store/player.h"
#include "engine/skeleton/skeleton_data.h"

HeroLooks HeroLooks::OfPlayer() {
    return {.outfit = DataHandler::PlayCostume->outfitId,
            .weapon = DataHandler::PlayCostume->weaponId,
            .mask = Figures::MaskOfLevel(DataHandler::makeup.play->lv)};
}

namespace Figures {

int MaskOfLevel(int maskLevel) {
    if (maskLevel <= 0) return 0;
    int mask = 0;
    for (const dMakeup& band : DataHandler::makeup.effects) {
        ++mask;
        if (maskLevel <= band.lv) break;
    }
    return mask;
}

SpriteRef MaskPicture(int mask) {
    const AtlasRef atlas = Pictures::LoadAtlas("masks");
    return atlas && mask > 0 ? atlas->Get(std::to_string(mask)) : nullptr;
}

std::string Monster(int id) {
    return "mon/" + std::to_string(id);
}

std::string Pet(int id) {
    constexpr int redrawnPet = 33, itsFigure = 44;
    return "pet/" + std::to_string(id == redrawnPet ? itsFigure : id);
}

std::string Guardian(int totalRobotLevel) {
    constexpr int levelsALook = 5;
    for (int look = totalRobotLevel / levelsALook + 1;; --look)
        if (std::string key = "guardian/" + std::to_string(look); look <= 1 || SkeletonData::Has(key))
            return key;
}

}  // namespace Figures
