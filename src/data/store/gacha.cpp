/*
 * Keeps the summon levels of three kinds and moves the player's progress in them. The kind is an
 * index into both the level tables and a table of member pointers, which lets the same code work
 * on the weapon, skill and pet fields of the player's record.
 */
#include "data/store/gacha.h"

#include <algorithm>

#include "data/store/player.h"
#include "data/store/rows.h"

namespace DataHandler {

namespace {

// Where the player's record keeps a kind's state.
struct Progress {
    int cPlayData::*level;
    int cPlayData::*exp;
    int cPlayData::*reward;
};
// The order is weapon, skill, pet, as in gacha.kinds; both are indexed by kind, so they must
// change together.
constexpr Progress progress[] = {
    {&cPlayData::gachaWeaponLv, &cPlayData::gachaWeaponExp, &cPlayData::gachaWeaponReward},
    {&cPlayData::gachaSkillLv, &cPlayData::gachaSkillExp, &cPlayData::gachaSkillReward},
    {&cPlayData::gachaPetLv, &cPlayData::gachaPetExp, &cPlayData::gachaPetReward},
};

bool HasLevels(int kind) {
    return kind >= 0 && kind < static_cast<int>(std::size(progress));
}

}  // namespace

void LoadGacha(std::vector<dGachaLevel> weaponLevels, std::vector<int> weaponGrades,
               std::vector<dGachaLevel> skillLevels, std::vector<int> skillGrades,
               std::vector<dGachaLevel> petLevels, std::vector<int> petGrades) {
    gacha.kinds = {{{std::move(weaponLevels), std::move(weaponGrades)},
                    {std::move(skillLevels), std::move(skillGrades)},
                    {std::move(petLevels), std::move(petGrades)}}};
}

int GetGachaMaxLevel(int kind) {
    return HasLevels(kind) ? static_cast<int>(gacha.kinds[static_cast<size_t>(kind)].levels.size()) : 1;
}

const dGachaLevel* GetGachaLevel(int kind, int level) {
    if (!HasLevels(kind)) return nullptr;
    // Held to the levels there are: with 10 levels, 0 gives entry 0 and 12 gives entry 9.
    return RowAt(gacha.kinds[static_cast<size_t>(kind)].levels,
                 std::min(std::max(level, 1), GetGachaMaxLevel(kind)) - 1);
}

const std::vector<int>* GetGachaGrades(int kind) {
    return kind == static_cast<int>(eGachaType::Weapon) ? &gacha.kinds[0].grades : nullptr;
}

void SetGachaLevelExp(int kind, int level, int exp) {
    if (!HasLevels(kind)) return;
    (*PlayData).*progress[kind].level = level;
    (*PlayData).*progress[kind].exp = exp;
}

bool AdvanceGachaReward(int kind) {
    if (!HasLevels(kind)) return false;
    // Counts up first, then compares: at level 4, reward 2 becomes 3 and gives true, 3 becomes 4
    // and gives false. The record changes either way.
    return ++((*PlayData).*progress[kind].reward) < (*PlayData).*progress[kind].level;
}

}  // namespace DataHandler
