#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/skills.h"

// Contains the changed skill in the field for its kind. The field for the other kind is empty.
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
