#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/skills.h"

// Only the field for the skill's kind has a value.
struct nSkillReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cSkill> playCharSkillPassive;
    std::optional<cSkill> playCharSkillActive;
    FIELDS(playCurrency, playCharSkillPassive, playCharSkillActive)
};

struct nSkillsReturn {
    std::vector<cSkill> playCharSkillActive;
    std::vector<cSkill> playCharSkillPassive;
    FIELDS(playCharSkillActive, playCharSkillPassive)
};
