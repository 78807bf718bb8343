#pragma once

#include <array>

#include "assets/looks/hero_looks.h"
#include "data/records/answers/costumes.h"
#include "data/records/api.h"
#include "data/records/goods.h"
#include "store/families/wardrobe.h"

// The differences between outfits and weapon skins.
struct SkinKind {
    int type;  // Goods type.
    DataHandler::SkinCollection& skins;
    int HeroLooks::* lookPart;
    Endpoint<nIdCnt, nCostumeReturn> wear;

    int WornId() const { return HeroLooks::OfPlayer().*lookPart; }
};

// Sorted like the tabs of the wardrobe.
inline constexpr std::array<SkinKind, 2> SkinKinds{{
    {GoodsType::Outfit, DataHandler::wardrobe.outfits, &HeroLooks::outfit, Api::WearOutfit},
    {GoodsType::WeaponSkin, DataHandler::wardrobe.weaponSkins, &HeroLooks::weapon, Api::WearWeaponSkin},
}};
