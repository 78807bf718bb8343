/*
 * Describes the kinds of summon in one constant table and answers questions about the player's
 * standing in each. The rules for a kind hold pointers to members, which the methods apply to the
 * player's records and the game's constants, so the same code serves all kinds.
 */
#include "growth/summon/summon_kind.h"

#include "core/localization_text.h"
#include "data/records/answers/player.h"
#include "data/records/currency.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "store/families/summons.h"
#include "store/families/treasures.h"

using namespace DataHandler;

// The entries are in the order of the tabs, and the tab must be from 0 to KindCount - 1. Treasures
// have neither ads nor level rewards, so those fields stay empty. The reference remains valid, as
// the table is static.
const SummonKind& SummonKind::At(int tab) {
    using enum eCondition;
    // clang-format off
    static constexpr SummonKind kinds[SummonRules::KindCount] = {
        {eGachaType::Weapon, GoodsType::Weapon, Api::SummonWeapons, Api::SummonWeaponsForAd, Api::WeaponSummonReward,
         GachaWeapon, GachaWeaponAd, "gacha_weaponlv", "large/chest", "large/sword"},
        {eGachaType::Skill, GoodsType::ActiveSkill, Api::SummonSkills, Api::SummonSkillsForAd, Api::SkillSummonReward,
         GachaSkill, GachaSkillAd, "gacha_skilllv", "large/skillChest", "large/book"},
        {eGachaType::Pet, GoodsType::Pet, Api::SummonPets, Api::SummonPetsForAd, Api::PetSummonReward,
         GachaPet, GachaPetAd, "gacha_petlv", "large/petChest", "large/pet"},
        {eGachaType::Treasure, GoodsType::Treasure, Api::SummonTreasures, {}, {},
         GachaTreasure, {}, "", "large/treasureChest", "large/idol"},
    };
    // clang-format on
    return kinds[tab];
}

// Tickets and gems are never mixed: with 9 tickets, 10 draws cost the full price in gems.
nGoods SummonKind::PriceOf(int drawCount) const {
    if (GetGoodsCount(GoodsType::Currency, Rules().ticket) >= drawCount)
        return {GoodsType::Currency, Rules().ticket, drawCount};
    return {GoodsType::Currency, Currency::Gems, BigInt(drawCount) * (*Const).*Rules().price};
}

std::string SummonKind::LockReason() const {
    const auto stage = Rules().openStage;
    // A kind without an opening stage is never locked. An empty text means that it is open.
    return !stage || IsStageCleared((*Const).*stage) ? "" : FormatString::TextOpenStageClear((*Const).*stage);
}

std::string SummonKind::Refusal() const {
    const bool complete = type == eGachaType::Treasure && AreTreasuresComplete();
    return complete ? LocalizationText::GetText("all_treasure_max") : std::string();
}

int SummonKind::Level() const {
    return (*PlayData).*Rules().level;
}

int SummonKind::DrawsToLevel(int level) const {
    // The requirement counts from the very first draw: if a level needs 500 and 420 are made, 80
    // remain. The result is zero or negative once the level is reached.
    return GetSummonLevel(type, level)->cnt - (*PlayData).*Rules().draws;
}

int SummonKind::DrawsPerAd() const {
    // Depends on the ads watched in total, not on today's.
    return SummonRules::DrawsPerAd(*Const, (*PlayerTotalRecord).*Rules().adsEver);
}

int SummonKind::AdsWatchedToday() const {
    return (*PlayerDailyRecord).*Rules().adsToday;
}
