#include "liveops/guide/team.h"

#include <algorithm>
#include <utility>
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
constexpr int SoonCaughtUp = 3;  // levels

bool ArePets(int type) {
    return type == GoodsType::Pet;
}

Mastery MasteryOf(int type, int id) {
    return ArePets(type) ? GetPetMastery(id) : GetSkillMastery(type, id);
}

int RarityOf(int type, int id) {
    return ArePets(type) ? GetPetRarity(id) : GetSkillRarity(type, id);
}

bool CanPayLevel(int type, int id) {
    const Mastery mastery = MasteryOf(type, id);
    if (!mastery.owned || mastery.AtCap()) return false;
    const int currency = ArePets(type) ? Currency::Pudding : Currency::SkillStone;
    const BigInt price = ArePets(type) ? PetRules::LevelPrice(GetPetGrade(GetPetRarity(id)), mastery.level)
                                       : BigInt(SkillLevelPrice(*GetSkillActive(id), mastery.level));
    return GetGoodsCount(GoodsType::Currency, currency) >= price;
}

// The set in use; an empty place says -1.
std::vector<int> Worn(int type) {
    if (ArePets(type)) {
        const auto pets = PresetOf(PlayData->petPresets, PlayData->usePetPreset);
        return {pets.begin(), pets.end()};
    }
    const auto skills = PresetOf(PlayData->skillPresets, PlayData->usePreset);
    return {skills.begin(), skills.begin() + ActivePlaces};
}

// The rarer the better, and then the one that has grown further. Nothing comes last.
std::pair<int, int> WorthOf(int type, int id) {
    return id < 1 ? std::pair(-1, 0) : std::pair(RarityOf(type, id), MasteryOf(type, id).level);
}

}  // namespace

Team::Move Team::BestMove(int type) {
    const std::vector<int> worn = Worn(type);
    const auto worth = [type](int id) { return WorthOf(type, id); };
    const auto weakest = std::ranges::min_element(worn, {}, worth);
    int best = 0;
    for (int id = 1; id <= int(ArePets(type) ? GetPets().Size() : GetSkillActives().Size()); ++id)
        if (MasteryOf(type, id).owned && std::ranges::count(worn, id) == 0 && worth(id) > worth(best))
            best = id;
    const auto [rarity, level] = worth(best);
    const auto [lowestRarity, lowestLevel] = worth(*weakest);
    if (rarity <= lowestRarity || level + SoonCaughtUp < lowestLevel) return {};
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
