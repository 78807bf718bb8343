#include "liveops/guide/team_advice.h"

#include <algorithm>
#include <limits>
#include <utility>
#include <vector>

#include "data/records/currency.h"
#include "data/rules/pet_rules.h"
#include "store/derived/stat_totals.h"
#include "store/families/goods.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "store/rows.h"

using namespace DataHandler;

namespace {

constexpr int ActiveSlots = 4;  // The slots after them are for passive skills.

bool ArePets(int type) {
    return type == GoodsType::Pet;
}

Mastery MasteryOf(int type, int id) {
    return ArePets(type) ? GetPetMastery(id) : GetSkillMastery(type, id);
}

bool CanPayLevelUp(int type, int id) {
    const Mastery mastery = MasteryOf(type, id);
    if (!mastery.owned || mastery.IsAtMaxLevel()) return false;
    const int currency = ArePets(type) ? Currency::Pudding : Currency::SkillStone;
    const BigInt price = ArePets(type) ? PetRules::LevelPrice(GetPetGrade(GetPetRarity(id)), mastery.level)
                                       : BigInt(SkillLevelPrice(*GetSkillActive(id), mastery.level));
    return GetGoodsCount(GoodsType::Currency, currency) >= price;
}

int64_t EffectOf(const dPet& pet) {
    return pet.equipValue + int64_t(pet.equipValueInc) * (pet.level - 1);
}

// Returns a pet's effect in percent of the same effect of a new pet of the lowest rarity, so that pets with
// different effects can be compared.
int64_t EffectPercent(const dPet& pet) {
    for (const auto& [id, first] : GetPets())
        if (first.equipEffect == pet.equipEffect) return 100 * EffectOf(pet) / std::max(first.equipValue, 1);
    return 0;
}

// Returns the hero's stats with a pet equipped, instead of another one or in a free slot.
StatTotals HeroWith(const dPet& pet, const dPet* replaced) {
    StatTotals totals = StatTotals::Instance;
    totals.Add(StatSource::PetEquip, pet.equipEffect, EffectOf(pet));
    if (replaced) totals.Add(StatSource::PetEquip, replaced->equipEffect, -EffectOf(*replaced));
    return totals;
}

// Returns the power without the temporary boost to attack.
BigInt LastingPower(const StatTotals& totals) {
    return CalcBattlePower(totals.AttackWithoutBoost(), totals.Health());
}

// Finds the best pet for a free slot, even if it adds no power. In a full team, a pet is only replaced by one
// that increases the hero's power, both with the boost to attack and without it. Otherwise the player would
// see the hero getting weaker.
TeamAdvice::Replacement BestPet(const std::vector<int>& equipped) {
    const StatTotals& hero = StatTotals::Instance;
    const BigInt lastingPower = LastingPower(hero);
    const bool hasFreeSlot = std::ranges::any_of(equipped, [](int id) { return id < 1; });
    TeamAdvice::Replacement best;
    // In a free slot, a pet is also good if the power stays the same.
    std::pair bestValue{hero.BattlePower(), hasFreeSlot ? int64_t{-1} : std::numeric_limits<int64_t>::max()};
    for (const auto& [id, pet] : GetPets())
        for (int slot = 0; pet.have && std::ranges::count(equipped, id) == 0 && slot < std::ssize(equipped);
             ++slot) {
            if (hasFreeSlot && equipped[size_t(slot)] > 0) continue;
            const StatTotals changed = HeroWith(pet, GetPet(equipped[size_t(slot)]));
            std::pair value{changed.BattlePower(), EffectPercent(pet)};
            if (value <= bestValue || (!hasFreeSlot && LastingPower(changed) <= lastingPower)) continue;
            bestValue = std::move(value);
            best = {id, slot};
        }
    return best;
}

// Returns a skill's damage per second, as the skill screen shows it. It is 0 for a skill that only helps, and
// -1 for a free slot.
int64_t SkillDamage(int skill) {
    return skill < 1 ? -1 : GetActiveInfo(skill).damagePerSecond;
}

// Returns the maximum for an equipped skill without damage, so that it is never replaced.
int64_t EquippedSkillDamage(int skill) {
    const int64_t damage = SkillDamage(skill);
    return damage == 0 ? std::numeric_limits<int64_t>::max() : damage;
}

TeamAdvice::Replacement BestSkill(const std::vector<int>& equipped) {
    const auto weakest = std::ranges::min_element(equipped, {}, EquippedSkillDamage);
    int best = 0;
    for (int id = 1; id <= int(GetSkillActives().Size()); ++id)
        if (GetSkillMastery(GoodsType::ActiveSkill, id).owned && std::ranges::count(equipped, id) == 0 &&
            SkillDamage(id) > SkillDamage(best))
            best = id;
    if (SkillDamage(best) <= EquippedSkillDamage(*weakest)) return {};
    return {best, int(weakest - equipped.begin())};
}

}  // namespace

std::vector<int> TeamAdvice::EquippedIds(int type) {
    if (ArePets(type)) {
        const auto pets = PresetOf(PlayData->petPresets, PlayData->usePetPreset);
        return {pets.begin(), pets.end()};
    }
    const auto skills = PresetOf(PlayData->skillPresets, PlayData->usePreset);
    return {skills.begin(), skills.begin() + ActiveSlots};
}

TeamAdvice::Replacement TeamAdvice::FindBestReplacement(int type) {
    return ArePets(type) ? BestPet(EquippedIds(type)) : BestSkill(EquippedIds(type));
}

int TeamAdvice::FindPayableLevelUp(int type) {
    int lowest = 0;
    for (const int id : EquippedIds(type))
        if (id > 0 && CanPayLevelUp(type, id) &&
            (lowest == 0 || MasteryOf(type, id).level < MasteryOf(type, lowest).level))
            lowest = id;
    return lowest;
}
