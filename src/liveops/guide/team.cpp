#include "liveops/guide/team.h"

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

constexpr int ActivePlaces = 4;  // passive skills stand behind them

bool ArePets(int type) {
    return type == GoodsType::Pet;
}

Mastery MasteryOf(int type, int id) {
    return ArePets(type) ? GetPetMastery(id) : GetSkillMastery(type, id);
}

bool CanPayLevel(int type, int id) {
    const Mastery mastery = MasteryOf(type, id);
    if (!mastery.owned || mastery.AtCap()) return false;
    const int currency = ArePets(type) ? Currency::Pudding : Currency::SkillStone;
    const BigInt price = ArePets(type) ? PetRules::LevelPrice(GetPetGrade(GetPetRarity(id)), mastery.level)
                                       : BigInt(SkillLevelPrice(*GetSkillActive(id), mastery.level));
    return GetGoodsCount(GoodsType::Currency, currency) >= price;
}

int64_t EffectOf(const dPet& pet) {
    return pet.equipValue + int64_t(pet.equipValueInc) * (pet.level - 1);
}

// Returns how much a pet helps on the team, in percent of a new one of the first rarity with the same effect.
int64_t HelpOf(const dPet& pet) {
    for (const auto& [id, first] : GetPets())
        if (first.equipEffect == pet.equipEffect) return 100 * EffectOf(pet) / std::max(first.equipValue, 1);
    return 0;
}

// Returns the hero as he is when one pet takes the place of another, or a free one.
StatTotals HeroWith(const dPet& pet, const dPet* inPlaceOf) {
    StatTotals totals = StatTotals::Instance;
    totals.Add(StatSource::PetEquip, pet.equipEffect, EffectOf(pet));
    if (inPlaceOf) totals.Add(StatSource::PetEquip, inPlaceOf->equipEffect, -EffectOf(*inPlaceOf));
    return totals;
}

// Returns the power that stays when the boost to attack has run out.
BigInt LastingPower(const StatTotals& totals) {
    return CalcBattlePower(totals.AttackWithoutAdBuff(), totals.Health());
}

// A free place takes any pet. In a full team none gives way to one that brings less power, whatever else that
// one does: the player would see himself getting weaker.
Team::Move BestPet(const std::vector<int>& worn) {
    const StatTotals& hero = StatTotals::Instance;
    const BigInt lasting = LastingPower(hero);
    const bool room = std::ranges::any_of(worn, [](int id) { return id < 1; });
    Team::Move best;
    std::pair most{hero.BattlePower(), room ? int64_t{-1} : std::numeric_limits<int64_t>::max()};
    for (const auto& [id, pet] : GetPets())
        for (int place = 0; pet.have && std::ranges::count(worn, id) == 0 && place < std::ssize(worn);
             ++place) {
            if (room && worn[size_t(place)] > 0) continue;
            const StatTotals changed = HeroWith(pet, GetPet(worn[size_t(place)]));
            std::pair with{changed.BattlePower(), HelpOf(pet)};
            if (with <= most || (!room && LastingPower(changed) <= lasting)) continue;
            most = std::move(with);
            best = {id, place};
        }
    return best;
}

// Returns a skill's damage per second, as its screen shows it. It is 0 for a skill that only helps.
int64_t WorthOf(int skill) {
    return skill < 1 ? -1 : GetActiveInfo(skill).perSecond;
}

// A worn skill that only helps is never replaced.
int64_t WorthOfWorn(int skill) {
    const int64_t worth = WorthOf(skill);
    return worth == 0 ? std::numeric_limits<int64_t>::max() : worth;
}

Team::Move BestSkill(const std::vector<int>& worn) {
    const auto weakest = std::ranges::min_element(worn, {}, WorthOfWorn);
    int best = 0;
    for (int id = 1; id <= int(GetSkillActives().Size()); ++id)
        if (GetSkillMastery(GoodsType::ActiveSkill, id).owned && std::ranges::count(worn, id) == 0 &&
            WorthOf(id) > WorthOf(best))
            best = id;
    if (WorthOf(best) <= WorthOfWorn(*weakest)) return {};
    return {best, int(weakest - worn.begin())};
}

}  // namespace

std::vector<int> Team::Worn(int type) {
    if (ArePets(type)) {
        const auto pets = PresetOf(PlayData->petPresets, PlayData->usePetPreset);
        return {pets.begin(), pets.end()};
    }
    const auto skills = PresetOf(PlayData->skillPresets, PlayData->usePreset);
    return {skills.begin(), skills.begin() + ActivePlaces};
}

Team::Move Team::BestMove(int type) {
    return ArePets(type) ? BestPet(Worn(type)) : BestSkill(Worn(type));
}

int Team::PayableLevel(int type) {
    int lowest = 0;
    for (const int id : Worn(type))
        if (id > 0 && CanPayLevel(type, id) &&
            (lowest == 0 || MasteryOf(type, id).level < MasteryOf(type, lowest).level))
            lowest = id;
    return lowest;
}
