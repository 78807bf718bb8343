#include "store/families/potions.h"

#include <algorithm>

#include "data/records/potion_board.h"
#include "data/rules/night_rules.h"
#include "engine/base/random.h"
#include "store/changes.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

// An effect of potions, with its columns in the table of values. Potions in the effect's home slot give more.
// That slot is the effect's index in PotionEffects.
struct PotionEffect {
    eEffectType type;
    int dHordeNightEnhance::* value;
    int dHordeNightEnhance::* homeSlotValue;
};
constexpr PotionEffect PotionEffects[] = {
    {eEffectType::AtkBuff, &dHordeNightEnhance::atk, &dHordeNightEnhance::atkEnhanced},
    {eEffectType::HpBuff, &dHordeNightEnhance::hp, &dHordeNightEnhance::hpEnhanced},
    {eEffectType::DefBase, &dHordeNightEnhance::def, &dHordeNightEnhance::defEnhanced},
    {eEffectType::NormalMonDmg, &dHordeNightEnhance::normalAtk, &dHordeNightEnhance::normalAtkEnhanced},
    {eEffectType::ActiveLvInc, &dHordeNightEnhance::activeLv, &dHordeNightEnhance::activeLvEnhanced},
    {eEffectType::PassiveLvInc, &dHordeNightEnhance::passiveLv, &dHordeNightEnhance::passiveLvEnhanced},
};
constexpr int PotionCount = int(std::size(PotionEffects));

// Returns the index of the effect to which a cell of the board belongs, or -1.
int EffectOfCell(int cell) {
    static const auto effects = [] {
        std::array<int, LinkedNumber::Cells> table;
        table.fill(-1);
        for (int i = 0; i < PotionCount; i++) {
            const auto cells = LinkedNumber::GetHordeNightCellNumber(PotionEffects[i].type);
            for (int cellOfEffect : *cells) table[cellOfEffect] = i;
        }
        return table;
    }();
    return cell >= 0 && cell < LinkedNumber::Cells ? effects[cell] : -1;
}

bool IsComplete(const PotionPath& path) {
    return NightRules::IsComplete(path, Const->hordeNightEndCell);
}

cHordeNightEnhance& PotionSetOf(int setType) {
    return setType == Const->EquipType ? night.equippedPotions : night.brewingPotions;
}

}  // namespace

void LoadHordeNightPotionTable(std::vector<dHordeNightEnhance> rows) {
    night.potionLevels = std::move(rows);
}

void SetPotionStates(const std::vector<cHordeNightEnhance>& sets) {
    // The first set has the type SaveType, and the second one EquipType.
    const bool hasSets = sets.size() >= 2 && !sets[0].potion[0].empty();
    night.brewingPotions = hasSets ? sets[0] : cHordeNightEnhance::BuiltIn(0);
    night.equippedPotions = hasSets ? sets[1] : cHordeNightEnhance::BuiltIn(1);
    RefreshStrength();
}

void SetPotionState(cHordeNightEnhance set) {
    PotionSetOf(set.potionType) = std::move(set);
    RefreshStrength();
}

const PotionPath* GetHordeNightPotion(int setType, int slot) {
    return slot >= 0 && slot < PotionCount ? &PotionSetOf(setType).potion[slot] : nullptr;
}

PotionStat CalcPotionLevel(const PotionPath& path) {
    std::array<int, PotionCount> cellCounts{};
    int maxCount = 0, effect = -1;
    for (size_t i = 1; i < path.size(); i++) {
        const int found = EffectOfCell(path[i]);
        if (found < 0) continue;
        ++cellCounts[found];
        maxCount = std::max(maxCount, cellCounts[found]);
    }
    // If several effects have the same number of cells, the potion gets the last one on its path.
    for (size_t i = path.size(); effect < 0 && maxCount > 0 && i-- > 1;)
        if (const int found = EffectOfCell(path[i]); found >= 0 && cellCounts[found] == maxCount)
            effect = found;
    // The level is 1, plus 1 for each cell of the effect. A path with empty steps adds 1 more, or 2 if it
    // has ended two steps early, at the third step from the end.
    const bool hasEmptySteps = std::any_of(path.begin(), path.end(), [](int cell) { return cell < 0; });
    const int earlyLevels = NightRules::HasEndCellAt(path, 3, Const->hordeNightEndCell) ? 2
                            : hasEmptySteps                                             ? 1
                                                                                        : 0;
    return {effect < 0 ? eEffectType::None : PotionEffects[effect].type, 1 + maxCount + earlyLevels};
}

int GetPotionTotalLevel() {
    int sum = 0;
    for (auto& path : PotionSetOf(Const->EquipType).potion)
        if (IsComplete(path)) sum += CalcPotionLevel(path).ilevel;
    return sum;
}

int64_t GetPotionEffect(int slot, eEffectType effect, int level) {
    const auto* row = RowAt(night.potionLevels, level - 1);
    for (int i = 0; row && i < PotionCount; i++)
        if (PotionEffects[i].type == effect)
            return row->*(slot == i ? PotionEffects[i].homeSlotValue : PotionEffects[i].value);
    return 0;
}

bool IsBestPotion(int slot, eEffectType effect, int level) {
    constexpr int maxLevel = 7;  // 1, plus 4 for the effect's cells, plus 2 for a path that ended early.
    return level >= maxLevel && slot >= 0 && slot < PotionCount && PotionEffects[slot].type == effect;
}

bool CanPotionGrow(const PotionPath& path) {
    return !IsComplete(path);
}

int GetRemainingPotionSteps(const PotionPath& path) {
    if (IsComplete(path)) return 0;
    const auto next = std::find_if(path.begin(), path.end(), [](int cell) { return cell < 0; });
    return Const->hordeNightEnhanceChance - int(next - path.begin());
}

int FindNearCell(int setType, int slot, int step) {
    const PotionPath* path = GetHordeNightPotion(setType, slot);
    if (!path) return 0;
    const std::vector<int> free = NightRules::NextCells(*path, step);
    return free.empty() ? -1 : GameRandom().Pick(free);
}

}  // namespace DataHandler
