/*
 * Keeps the level tables of the summons and answers questions about them. Lookups by level go
 * through LevelsOf, whose null for a type without levels becomes 1, null or false in its callers.
 * The player's own level, draws and claims are not kept here but in PlayData, where SetSummonState
 * writes them.
 */
#include "store/families/summons.h"

#include <algorithm>

#include "data/rules/summon_rules.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace DataHandler {
namespace {

const std::vector<dGachaLevel>* LevelsOf(eGachaType type) {
    // HasLevels comes first because the type's value is used as an index, and the array has room
    // only for the types with levels.
    return SummonRules::KindOf(type).HasLevels() ? &summons.kinds[size_t(type)].levels : nullptr;
}

}  // namespace

void LoadGachaTable(std::vector<dGachaLevel> weaponLevels, std::vector<int> weaponGrades,
                    std::vector<dGachaLevel> skillLevels, std::vector<int> skillGrades,
                    std::vector<dGachaLevel> petLevels, std::vector<int> petGrades) {
    // The order must match the values of eGachaType, by which LevelsOf picks an entry.
    summons.kinds = {{{std::move(weaponLevels), std::move(weaponGrades)},
                      {std::move(skillLevels), std::move(skillGrades)},
                      {std::move(petLevels), std::move(petGrades)}}};
}

int GetMaxSummonLevel(eGachaType type) {
    const auto* levels = LevelsOf(type);
    return levels ? int(levels->size()) : 1;
}

const dGachaLevel* GetSummonLevel(eGachaType type, int level) {
    const auto* levels = LevelsOf(type);
    // With 10 levels, level 0 gives index 0 and level 12 gives index 9.
    return levels ? RowAt(*levels, std::min(std::max(level, 1), GetMaxSummonLevel(type)) - 1) : nullptr;
}

const std::vector<int>* GetGachaGrades(eGachaType type) {
    // Skills and pets have no grades, although the server sends lists for them.
    return type == eGachaType::Weapon ? &summons.kinds[0].grades : nullptr;
}

bool CanClaimSummonReward(eGachaType type) {
    const auto* levels = LevelsOf(type);
    return levels && SummonRules::FindClaimableLevel(SummonRules::KindOf(type), *levels, *PlayData) > 0;
}

void SetSummonState(eGachaType type, const cPlayData& answer) {
    const SummonRules::Kind& kind = SummonRules::KindOf(type);
    if (!kind.HasLevels()) return;
    // The kind names its fields by member pointers, so one loop serves each type and the rest of
    // PlayData stays untouched.
    for (const auto field : {kind.level, kind.draws, kind.claimed}) (*PlayData).*field = answer.*field;
}

}  // namespace DataHandler
