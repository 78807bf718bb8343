#pragma once

#include "data/records/armor.h"
#include "data/records/skills.h"

// The profile of another player.
struct nPlayerInfo {
    std::optional<cPlayData> playUser;
    std::string guildName;
    int outfitId = 0;
    int weaponId = 0;  // The weapon skin that the player wears. The weapon is `playWeapon`.
    BigInt battlePower;
    std::optional<nIdLvInfo> playWeapon;
    std::vector<cArmor> playArmor;
    std::vector<nIdLvInfo> playPet;
    std::vector<cSkill> playSkill;
    int awakenLv = 0;
    int makeupLv = 0;
    int robotType = 0;
    int robotLv = 0;
    int tier = 0;      // The tier in the arena, from 1.
    int dgGoldLv = 0;  // The highest unlocked level of this dungeon, as in the next four.
    int dgReinStoneLv = 0;
    int dgPetLv = 0;
    int dgAwakenStoneLv = 0;
    int dgRelicLv = 0;
    FIELDS(playUser, guildName, outfitId, weaponId, battlePower, playWeapon, playArmor, playPet, playSkill,
           awakenLv, makeupLv, robotType, robotLv, tier, dgGoldLv, dgReinStoneLv, dgPetLv, dgAwakenStoneLv,
           dgRelicLv)
};
