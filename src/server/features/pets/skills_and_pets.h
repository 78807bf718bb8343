#pragma once

#include "data/records/answers/pets.h"
#include "data/records/answers/skills.h"
#include "data/records/pets.h"
#include "data/records/skills.h"
#include "server/call.h"

// Enhances and awakens skills and pets. `kind` is a skill's goods type.
namespace SkillsAndPets {

Reply<nSkillReturn> EnhanceSkill(Call& call, int kind, const nIdEnhance& request);
Reply<nSkillReturn> AwakenSkill(Call& call, int kind, const nIdCnt& request);
// Returns the awakened ones.
Reply<nSkillsReturn> AwakenAllSkills(Call& call, int kind, const nIdCnt& request);

Reply<nPetReturn> EnhancePet(Call& call, const nIdEnhance& request);
Reply<nPetReturn> AwakenPet(Call& call, const nIdCnt& request);

}  // namespace SkillsAndPets
