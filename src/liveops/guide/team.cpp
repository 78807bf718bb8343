#include "liveops/guide/team.h"

#include <algorithm>
#include <limits>
#include <vector>

#include "data/rules/pet_rules.h"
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

// Returns the set in use; -1 is an empty place.
std::vector<int> Worn(int type) {
    if (ArePets(type)) {
        const auto pets = PresetOf(PlayData->petPresets, PlayData->usePetPreset);
        return {pets.begin(), pets.end()};
    }
    const auto skills = PresetOf(PlayData->skillPresets, PlayData->usePreset);
    return {skills.begin(), skills.begin() + ActivePlaces};
}

// Returns how much a pet helps on the team, in percent of a new one of the first rarity with the same effect.
int64_t HelpOf(const dPet& pet) {
    const int64_t help = pet.equipValue + int64_t(pet.equipValueInc) * (pet.level - 1);
    for (const auto& [id, first] : GetPets())
        if (first.equipEffect == pet.equipEffect) return 100 * help / std::max(first.equipValue, 1);
    return 0;
}

// Returns a skill's damage per second, as its screen shows it. It is 0 for a skill that only helps.
int64_t WorthOf(int type, int id) {
    if (id < 1) return -1;
    return ArePets(type) ? HelpOf(*GetPet(id)) : GetActiveInfo(id).perSecond;
}

// A worn skill that only helps is never replaced.
int64_t WorthOfWorn(int type, int id) {
    const int64_t worth = WorthOf(type, id);
    return worth == 0 ? std::numeric_limits<int64_t>::max() : worth;
}

}  // namespace

Team::Move Team::BestMove(int type) {
    const std::vector<int> worn = Worn(type);
    const auto weakest = std::ranges::min_element(worn, {}, [type](int id) { return WorthOfWorn(type, id); });
    int best = 0;
    for (int id = 1; id <= int(ArePets(type) ? GetPets().Size() : GetSkillActives().Size()); ++id)
        if (MasteryOf(type, id).owned && std::ranges::count(worn, id) == 0 &&
            WorthOf(type, id) > WorthOf(type, best))
            best = id;
    if (WorthOf(type, best) <= WorthOfWorn(type, *weakest)) return {};
    return {best, int(weakest - worn.begin())};
}

int Team::PayableLevel(int type) {
    int lowest = 0;
    for (const int id : Worn(type))
        if (id > 0 && CanPayLevel(type, id) &&
            (lowest == 0 || MasteryOf(type, id).level < MasteryOf(type, lowest).level))
            lowest = id;
    return lowest;
}
