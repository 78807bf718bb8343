/*
 * Turns a path on the potion board into texts for the screens. A path gets a level and an effect
 * only when it can't grow any more. Potions count from 0 here, but from 1 in the names of texts
 * and pictures.
 */
#include "modes/night/brewed_potion.h"

#include <algorithm>

#include "core/localization_text.h"
#include "store/derived/texts.h"
#include "store/families/player.h"

using namespace DataHandler;
using LocalizationText::GetText;

const PotionPath& BrewedPotion::EquippedPath(int potionIndex) {
    return *GetHordeNightPotion(Const->EquipType, potionIndex);
}

const PotionPath& BrewedPotion::BrewingPath(int potionIndex) {
    return *GetHordeNightPotion(Const->SaveType, potionIndex);
}

std::string BrewedPotion::Name(int potionIndex) {
    return GetText("HordeNight_potion" + std::to_string(potionIndex + 1) + "_name");
}

// Steps not yet taken hold -1, so the place of the first one is the count: 4, 7, -1, -1 gives 2. A
// full path has no -1 and gives its length.
int BrewedPotion::StepsTaken(const PotionPath& path) {
    constexpr int emptyStep = -1;
    return int(std::ranges::find(path, emptyStep) - path.begin());
}

BrewedPotion BrewedPotion::Of(int potionIndex, const PotionPath& path) {
    // An unfinished potion has no effect yet.
    if (CanPotionGrow(path)) return {.effect = GetText("HordeNight_need_compose"), .flask = "night/flask0"};
    const PotionStat stat = CalcPotionLevel(path);
    const int64_t value = GetPotionEffect(potionIndex, stat.effect, stat.ilevel);
    return {.level = stat.ilevel,
            .effect = FormatString::TextEffectTitle(stat.effect),
            .value = "+" + FormatString::TextEffectValue(stat.effect, value),
            .flask = "night/flask" + std::to_string(potionIndex + 1),
            .isBest = IsBestPotion(potionIndex, stat.effect, stat.ilevel)};
}
