#pragma once

#include <cstddef>
#include <string>

// The slots for skills from this night's cards: six for active ones, then three for passive ones.
namespace NightSkills {

constexpr size_t ActiveCount = 6, Count = 9;

int SkillIdIn(size_t slot);  // 0 or less if the slot is empty.
int GoodsTypeOf(size_t slot);
std::string WidgetName(size_t slot);  // "skill5", "passive0"

}  // namespace NightSkills
