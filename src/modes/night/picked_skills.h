#pragma once

#include <cstddef>
#include <string>

// The skills that this night's cards have brought: six active ones, then three passive ones.
namespace PickedSkills {

constexpr size_t Active = 6, Count = 9;

int In(size_t slot);              // the skill's id; 0 or less if it is empty
int TypeOf(size_t slot);          // the skill's goods type
std::string PartOf(size_t slot);  // how screens name its place: "skill5", "passive0"

}  // namespace PickedSkills
