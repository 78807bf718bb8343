#pragma once

#include <vector>

// Finds better active skills or pets for the hero, and levels that he can buy for the equipped ones. `type`
// is GoodsType::ActiveSkill or Pet.
namespace TeamAdvice {

struct Replacement {
    int id = 0;  // The skill or pet to equip; 0 if no other one is better.
    int slot = 0;
};
// Finds a skill or pet for a free slot, or one to replace a weaker one. Suggests replacing a pet only if that
// increases the hero's power.
Replacement FindBestReplacement(int type);
std::vector<int> EquippedIds(int type);  // An id below 1 means a free slot.
// Returns the equipped skill or pet with the lowest level that the player can pay to raise, or 0.
int FindPayableLevelUp(int type);

}  // namespace TeamAdvice
