/*
 * Works out how goods look from their type, id and rank. The table Kinds gives the listed types
 * their frame rule, their way to look up a rank and their extras; GoodsRank::Of asks the store
 * through that entry, and GoodsLook::Of turns the rank into frame, letter and stars. Callers that
 * already know a rank pass it and so skip the store. Amount texts and name colors are separate
 * helpers.
 */
#include "ui/goods/goods_look.h"

#include <algorithm>
#include <iterator>

#include "core/format_string.h"
#include "core/global.h"
#include "data/records/currency.h"
#include "data/records/goods.h"
#include "engine/base/geometry.h"
#include "store/families/armor.h"
#include "store/families/goods.h"
#include "store/families/pets.h"
#include "store/families/skills.h"
#include "store/families/weapons.h"

namespace {

template <class Row>
GoodsRank RankOf(const Row* row) {
    // A missing row gives rarity 0, which GoodsLook::Of draws with the neutral frame.
    return row ? GoodsRank{row->rarity, row->grade} : GoodsRank{};
}

GoodsRank WeaponRank(int, int id) {
    // The id 0 stands for any weapon of the highest rarity.
    return id == 0 ? GoodsRank{Rarities::SR, 0} : RankOf(DataHandler::GetWeapon(id));
}
GoodsRank ArmorRank(int, int id) {
    return {DataHandler::GetArmorRarityById(id), DataHandler::GetArmorGradeById(id)};
}
GoodsRank PetRank(int, int id) {
    return {DataHandler::GetPetRarity(id)};
}
GoodsRank SkillRank(int type, int id) {
    return {DataHandler::GetSkillRarity(type, id)};
}
GoodsRank BoxRank(int, int id) {
    return RankOf(DataHandler::GetBox(id));
}

// How some types of goods look. All other types have the neutral frame and no rank.
struct Kind {
    int firstType, lastType;  // The range of GoodsType.
    enum Frame { ByRarity, BySkillRarity, Outfit } frame;
    GoodsRank (*getRank)(int type, int id);
    bool hasStars = false, hasBurst = false;
    float iconScale = 1;
};
// KindOf takes the first row whose range holds the type, both ends included, so the first of two
// overlapping ranges would win. Fields left out keep their defaults: armor has stars, but no
// burst, at scale 1.
constexpr Kind Kinds[] = {
    {GoodsType::Weapon, GoodsType::Weapon, Kind::ByRarity, WeaponRank, true, true},
    {GoodsType::Armor, GoodsType::ArmorGlove, Kind::ByRarity, ArmorRank, true},
    {GoodsType::Pet, GoodsType::Pet, Kind::ByRarity, PetRank, false, true},
    {GoodsType::PetSpirit, GoodsType::PetSpirit, Kind::ByRarity, PetRank},
    {GoodsType::ActiveSkill, GoodsType::PassiveSkill, Kind::BySkillRarity, SkillRank, false, true},
    {GoodsType::Outfit, GoodsType::WeaponSkin, Kind::Outfit, nullptr},
    {GoodsType::Box, GoodsType::Box, Kind::ByRarity, BoxRank, true, false, 0.9f},
};

const Kind* KindOf(int type) {
    const Kind* kind = std::ranges::find_if(
        Kinds, [type](const Kind& kind) { return type >= kind.firstType && type <= kind.lastType; });
    return kind == std::end(Kinds) ? nullptr : kind;
}

constexpr int SkillFrameOffset = 100, OutfitFrame = 10;

}  // namespace

GoodsRank GoodsRank::Of(int type, int id) {
    const Kind* kind = KindOf(type);
    // The outfit row has no getRank, so the function is checked as well as the row.
    return kind && kind->getRank ? kind->getRank(type, id) : GoodsRank{};
}

GoodsLook GoodsLook::Of(int type, int id) {
    // In a bag or a reward, all pet spirits look alike.
    return type == GoodsType::PetSpirit ? GoodsLook{} : Of(type, id, GoodsRank::Of(type, id));
}

GoodsLook GoodsLook::Of(int type, int id, GoodsRank rank) {
    if (type == GoodsType::PetSpirit && id < 0) return {.frame = 0};
    const Kind* kind = KindOf(type);
    if (!kind) return {};
    GoodsLook look{.iconScale = kind->iconScale, .hasBurst = kind->hasBurst};
    if (kind->frame == Kind::Outfit) look.frame = OutfitFrame;
    // Without a rarity the neutral frame stays, but the icon scale and the burst flag of the kind
    // are kept.
    if (kind->frame == Kind::Outfit || rank.rarity <= 0) return look;
    look.rarity = std::min<int>(rank.rarity, Rarities::Highest);
    // Rarity 2 gives frame 2, or 102 for a skill. A rarity above Highest has been lowered to it
    // before.
    look.frame = look.rarity + (kind->frame == Kind::BySkillRarity ? SkillFrameOffset : 0);
    if (kind->hasStars) look.stars = rank.grade;
    return look;
}

Color GoodsLook::TextColorOf(int rarity) {
    // The clamp keeps the index in range: a rarity of -1 reads entry 0.
    return Global::RarityLightColors[size_t(std::clamp<int>(rarity, 0, Rarities::Highest))];
}

std::string GoodsLook::AmountText(int type, int id, const BigInt& count) {
    const bool isShortened = type == GoodsType::Exp || (type == GoodsType::Currency && id == Currency::Gold);
    // An amount of 9,999,999 is written in full and 10,000,000 is shortened, while gold and
    // experience go through TextBigNumber at any size.
    return isShortened || count >= 10'000'000 ? FormatString::TextBigNumber(count)
                                              : FormatString::TextInt(count);
}
