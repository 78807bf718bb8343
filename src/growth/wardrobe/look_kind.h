#pragma once

#include <array>

#include "assets/looks/hero_looks.h"
#include "data/records/answers/costumes.h"
#include "data/records/api.h"
#include "data/records/goods.h"
#include "store/families/costumes.h"

// All that tells outfits from weapon skins.
struct LookKind {
    int type;  // of goods
    DataHandler::Looks& looks;
    int HeroLooks::* part;
    Endpoint<nIdCnt, nCostumeReturn> wear;

    int Worn() const { return HeroLooks::OfPlayer().*part; }
};

// In the order of the wardrobe's tabs.
inline constexpr std::array<LookKind, 2> LookKinds{{
    {GoodsType::Outfit, DataHandler::costumes.cloth, &HeroLooks::outfit, Api::WearOutfit},
    {GoodsType::WeaponSkin, DataHandler::costumes.weapon, &HeroLooks::weapon, Api::WearWeaponLook},
}};
