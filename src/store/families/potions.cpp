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

// What a potion can give: its columns in the table of values. The effect's place here is its home slot.
struct PotionEffect {
    eEffectType type;
    int dHordeNightEnhance::* value;
    int dHordeNightEnhance::* atHome;
};
constexpr PotionEffect PotionEffects[] = {
    {eEffectType::AtkBuff, &dHordeNightEnhance::atk, &dHordeNightEnhance::atkEnhanced},
    {eEffectType::HpBuff, &dHordeNightEnhance::hp, &dHordeNightEnhance::hpEnhanced},
    {eEffectType::DefBase, &dHordeNightEnhance::def, &dHordeNightEnhance::defEnhanced},
    {eEffectType::NormalMonDmg, &dHordeNightEnhance::normalAtk, &dHordeNightEnhance::normalAtkEnhanced},
    {eEffectType::ActiveLvInc, &dHordeNightEnhance::activeLv, &dHordeNightEnhance::activeLvEnhanced},
    {eEffectType::PassiveLvInc, &dHordeNightEnhance::passiveLv, &dHordeNightEnhance::passiveLvEnhanced},
};
constexpr int Potions = int(std::size(PotionEffects));

// The effect that a cell of the board belongs to, or -1.
int EffectOfCell(int cell) {
    static const auto effects = [] {
        std::array<int, LinkedNumber::Cells> table;
        table.fill(-1);
        for (int i = 0; i < Potions; i++) {
            const auto cells = LinkedNumber::GetHordeNightCellNumber(PotionEffects[i].type);
            for (int c : *cells) table[c] = i;
        }
        return table;
    }();
    return cell >= 0 && cell < LinkedNumber::Cells ? effects[cell] : -1;
}

bool Complete(const PotionPath& path) {
    return NightRules::IsComplete(path, Const->hordeNightEndCell);
}

cHordeNightEnhance& SetOf(int setType) {
    return setType == Const->EquipType ? night.equippedPotions : night.brewingPotions;
}

}  // namespace

void LoadHordeNightPotion(std::vector<dHordeNightEnhance> rows) {
    night.potionLevels = std::move(rows);
}

void LoadPlayHordeNightPotion(const std::vector<cHordeNightEnhance>& sets) {
    const bool given = sets.size() >= 2 && !sets[0].potion[0].empty();
    night.brewingPotions = given ? sets[0] : cHordeNightEnhance::BuiltIn(0);
    night.equippedPotions = given ? sets[1] : cHordeNightEnhance::BuiltIn(1);
    RefreshStrength();
}

void SetPlayPotion(cHordeNightEnhance set) {
    SetOf(set.potionType) = std::move(set);
    RefreshStrength();
}

const PotionPath* GetHordeNightPotion(int setType, int slot) {
    return slot >= 0 && slot < Potions ? &SetOf(setType).potion[slot] : nullptr;
}

PotionStat CalcPotionLevel(const PotionPath& path) {
    std::array<int, Potions> cells{};
    int most = 0, effect = -1;
    for (size_t i = 1; i < path.size(); i++) {
        const int of = EffectOfCell(path[i]);
        if (of < 0) continue;
        ++cells[of];
        most = std::max(most, cells[of]);
    }
    // If several effects have equally many cells, the one that was reached last counts.
    for (size_t i = path.size(); effect < 0 && most > 0 && i-- > 1;)
        if (const int of = EffectOfCell(path[i]); of >= 0 && cells[of] == most) effect = of;
    // Adds a level for each cell, and up to two for places that an early end has left empty.
    const bool open = std::any_of(path.begin(), path.end(), [](int cell) { return cell < 0; });
    const int early = NightRules::EndsAt(path, 3, Const->hordeNightEndCell) ? 2 : open ? 1 : 0;
    return {effect < 0 ? eEffectType::None : PotionEffects[effect].type, 1 + most + early};
}

int GetPotionTotalLevel() {
    int sum = 0;
    for (auto& path : SetOf(Const->EquipType).potion)
        if (Complete(path)) sum += CalcPotionLevel(path).ilevel;
    return sum;
}

int64_t GetPotionEffect(int slot, eEffectType effect, int level) {
    const auto* row = RowAt(night.potionLevels, level - 1);
    for (int i = 0; row && i < Potions; i++)
        if (PotionEffects[i].type == effect)
            return row->*(slot == i ? PotionEffects[i].atHome : PotionEffects[i].value);
    return 0;
}

bool IsBestPotion(int slot, eEffectType effect, int level) {
    constexpr int best = 7;
    return level >= best && slot >= 0 && slot < Potions && PotionEffects[slot].type == effect;
}

bool CanPotionGrow(const PotionPath& path) {
    return !Complete(path);
}

int GetPotionStepsLeft(const PotionPath& path) {
    if (Complete(path)) return 0;
    const auto next = std::find_if(path.begin(), path.end(), [](int cell) { return cell < 0; });
    return Const->hordeNightEnhanceChance - int(next - path.begin());
}

int FindNearCell(int setType, int slot, int position) {
    const PotionPath* path = GetHordeNightPotion(setType, slot);
    if (!path) return 0;
    const std::vector<int> free = NightRules::NextCells(*path, position);
    return free.empty() ? -1 : Dice().Pick(free);
}

}  // namespace DataHandler
