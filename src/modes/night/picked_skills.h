#pragma once

#include <cstddef>
#include <string>

// The slots for skills from this night's cards: six for active ones, then three for passive ones.
namespace PickedSkills {

constexpr size_t Active = 6, Count = 9;

int In(size_t slot);  // 0 or less if the slot is empty.
int TypeOf(size_t slot);
std::string PartOf(size_t slot);  // "skill5", "passive0"

}  // namespace PickedSkills
