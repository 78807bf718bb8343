/*
 * Lets a player wear an outfit or weapon skin that he owns, with both requests sharing Wear.
 */
#include "server/features/wardrobe.h"

#include "data/records/answers/costumes.h"
#include "server/answers.h"

namespace {

// The type for the ownership check and the field must belong together, or an id of one sort lands
// in the other's field.
Reply<nCostumeReturn> Wear(Call& call, int type, int cPlayCostume::* worn, int id) {
    if (!Owns(call.player(), type, id)) return eErrorCode::INVALID_DATA;
    (*call.play().playCostumeInfo).*worn = id;
    auto answer = MakeAnswer<nCostumeReturn>(call.player());
    answer.playCostumeInfo = call.play().playCostumeInfo;
    return answer;
}

}  // namespace

Reply<nCostumeReturn> Wardrobe::WearOutfit(Call& call, const nIdCnt& request) {
    return Wear(call, GoodsType::Outfit, &cPlayCostume::outfitId, request.sid);
}

Reply<nCostumeReturn> Wardrobe::WearWeaponSkin(Call& call, const nIdCnt& request) {
    return Wear(call, GoodsType::WeaponSkin, &cPlayCostume::weaponId, request.sid);
}
