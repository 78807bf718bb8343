#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/skills.h"

struct nSkillReturn {  // the one of the skill's kind is filled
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
