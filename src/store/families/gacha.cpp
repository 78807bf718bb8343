/*
 * Keeps the level and grade tables of the summons. Questions about levels go through LevelsOf,
 * which gives null for a kind without levels, so such kinds get a plain default. The player's own
 * progress lives in PlayData.
 */
#include "store/families/gacha.h"

#include <algorithm>

#include "data/rules/summon_rules.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace DataHandler {
namespace {

const std::vector<dGachaLevel>* LevelsOf(eGachaType type) {
    return SummonRules::Of(type).HasLevels() ? &gacha.kinds[size_t(type)].levels : nullptr;
}

}  // namespace

void LoadGacha(std::vector<dGachaLevel> weaponLevels, std::vector<int> weaponGrades,
               std::vector<dGachaLevel> skillLevels, std::vector<int> skillGrades,
               std::vector<dGachaLevel> petLevels, std::vector<int> petGrades) {
    // LevelsOf uses the type's value as an index, so this order must match eGachaType.
    gacha.kinds = {{{std::move(weaponLevels), std::move(weaponGrades)},
                    {std::move(skillLevels), std::move(skillGrades)},
                    {std::move(petLevels), std::move(petGrades)}}};
}

int GetGachaMaxLevel(eGachaType type) {
    const auto* levels = LevelsOf(type);
    return levels ? int(levels->size()) : 1;
}

const dGachaLevel* GetGachaLevel(eGachaType type, int level) {
    const auto* levels = LevelsOf(type);
    // With 10 levels, level 0 gives the first row and level 15 the tenth.
    return levels ? RowAt(*levels, std::min(std::max(level, 1), GetGachaMaxLevel(type)) - 1) : nullptr;
}

const std::vector<int>* GetGachaGrades(eGachaType type) {
    return type == eGachaType::Weapon ? &gacha.kinds[0].grades : nullptr;
}

bool GachaRewardWaits(eGachaType type) {
    const auto* levels = LevelsOf(type);
    return levels && SummonRules::WaitingReward(SummonRules::Of(type), *levels, *PlayData) > 0;
}

void TakeGachaProgress(eGachaType type, const cPlayData& answer) {
    const SummonRules::Kind& kind = SummonRules::Of(type);
    if (!kind.HasLevels()) return;
    // Copies three fields through member pointers, so the rest of PlayData stays as it was.
    for (const auto field : {kind.level, kind.draws, kind.claimed}) (*PlayData).*field = answer.*field;
}

}  // namespace DataHandler
