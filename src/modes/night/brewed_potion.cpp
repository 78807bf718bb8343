#include "modes/night/brewed_potion.h"

#include <algorithm>

#include "core/localization_text.h"
#include "store/derived/texts.h"
#include "store/families/player.h"

using namespace DataHandler;
using LocalizationText::GetText;

const PotionPath& BrewedPotion::InUse(int potion) {
    return *GetHordeNightPotion(Const->EquipType, potion);
}

const PotionPath& BrewedPotion::Growing(int potion) {
    return *GetHordeNightPotion(Const->SaveType, potion);
}

std::string BrewedPotion::Name(int potion) {
    return GetText("HordeNight_potion" + std::to_string(potion + 1) + "_name");
}

int BrewedPotion::StepsOf(const PotionPath& path) {
    return int(std::ranges::find(path, -1) - path.begin());
}

BrewedPotion BrewedPotion::Of(int potion, const PotionPath& path) {
    if (CanPotionGrow(path)) return {.effect = GetText("HordeNight_need_compose"), .flask = "night/flask0"};
    const PotionStat stat = CalcPotionLevel(path);
    const int64_t value = GetPotionEffect(potion, stat.effect, stat.ilevel);
    return {.level = stat.ilevel,
            .effect = FormatString::TextEffectTitle(stat.effect),
            .value = "+" + FormatString::TextEffectValue(stat.effect, value),
            .flask = "night/flask" + std::to_string(potion + 1),
            .best = IsBestPotion(potion, stat.effect, stat.ilevel)};
}
