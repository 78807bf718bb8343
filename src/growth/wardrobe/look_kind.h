#pragma once

#include <array>

#include "assets/looks/hero_looks.h"
#include "data/records/answers/costumes.h"
#include "data/records/api.h"
#include "data/records/goods.h"
#include "store/families/costumes.h"

// The differences between outfits and weapon skins.
struct LookKind {
    int type;  // Goods type.
    DataHandler::Looks& looks;
    int HeroLooks::* part;
    Endpoint<nIdCnt, nCostumeReturn> wear;

    int Worn() const { return HeroLooks::OfPlayer().*part; }
};

// Sorted like the tabs of the wardrobe.
inline constexpr std::array<LookKind, 2> LookKinds{{
    {GoodsType::Outfit, DataHandler::costumes.cloth, &HeroLooks::outfit, Api::WearOutfit},
    {GoodsType::WeaponSkin, DataHandler::costumes.weapon, &HeroLooks::weapon, Api::WearWeaponLook},
}};
