/*
 * Lists the record types for what a player collects and improves: buffs, armor, awakening, books,
 * boxes, stats, costumes, makeup, pets, titles, robots, skills, treasures and gear. As in
 * AccountRecords, the RECORD macro makes a RecordType of each type name and one function returns
 * them together. Nothing is stored between calls, and the two functions don't depend on each
 * other.
 */
#include "data/records/answers/armor.h"
#include "data/records/answers/awakening.h"
#include "data/records/answers/boxes.h"
#include "data/records/answers/char_stats.h"
#include "data/records/answers/costumes.h"
#include "data/records/answers/makeup.h"
#include "data/records/answers/pets.h"
#include "data/records/answers/profile.h"
#include "data/records/answers/robots.h"
#include "data/records/answers/skills.h"
#include "data/records/answers/treasures.h"
#include "data/records/answers/weapons.h"
#include "tests/data/records/record_types.h"

#include "data/records/ad_buffs.h"
#include "data/records/armor.h"
#include "data/records/awakening.h"
#include "data/records/books.h"
#include "data/records/boxes.h"
#include "data/records/char_stats.h"
#include "data/records/costumes.h"
#include "data/records/gacha.h"
#include "data/records/makeup.h"
#include "data/records/pets.h"
#include "data/records/profile.h"
#include "data/records/robots.h"
#include "data/records/skills.h"
#include "data/records/supply.h"
#include "data/records/treasures.h"
#include "data/records/weapons.h"

// Each call makes the whole vector anew and hands it to the caller. The result holds descriptions
// made from the types named here, so a change to a record's name has to be repeated in this list.
std::vector<RecordType> GrowthRecords() {
    // Entries stand by topic and not by the first letter of their names: dAdBuff, cAdBuffLevel and
    // nAdBuffReturn are neighbors. A topic can still be split, as nSupplyResult follows cArmor
    // while cSupplyData and dSupply come after the skills. Search the whole list before adding a
    // type, because a second entry would compile and be returned as well. A forgotten type goes
    // unnoticed here.
    return {RECORD(dAdBuff),
            RECORD(cAdBuffLevel),
            RECORD(nAdBuffReturn),
            RECORD(dAbility),
            RECORD(cArmor),
            RECORD(nSupplyResult),
            RECORD(nSupplyOpenResult),
            RECORD(nSupplySelectResult),
            RECORD(nSupplyDissolveRequest),
            RECORD(nSupplyDissolveResult),
            RECORD(cAwakenData),
            RECORD(nAwakenPresetSlot),
            RECORD(dAwakenReward),
            RECORD(nCharAwakenReturn),
            RECORD(dBookCount),
            RECORD(dBook),
            RECORD(dBookSet),
            RECORD(nBookSaveRequest),
            RECORD(dBox),
            RECORD(nBoxRew),
            RECORD(nBoxRewListReturn),
            RECORD(cBoxData),
            RECORD(dIntervals),
            RECORD(dCharStat),
            RECORD(nCharEnhanceGoldReturn),
            RECORD(nCharEnhancePointReturn),
            RECORD(dCostumeSet),
            RECORD(dCostume),
            RECORD(nCostumeReturn),
            RECORD(dColor),
            RECORD(nColorSet),
            RECORD(nColorComposeReturn),
            RECORD(dGachaLevel),
            RECORD(nGachaType),
            RECORD(dMakeup),
            RECORD(dMakeupEnhance),
            RECORD(cMakeup),
            RECORD(nMakeupReturn),
            RECORD(dPet),
            RECORD(dPetGrade),
            RECORD(dPetAwaken),
            RECORD(cPetSearch),
            RECORD(dPetSearch),
            RECORD(nSearch),
            RECORD(nSearchReturn),
            RECORD(nPetReturn),
            RECORD(nPetsReturn),
            RECORD(dTitle),
            RECORD(dIcon),
            RECORD(nIconGetReturn),
            RECORD(nTitleGetReturn),
            RECORD(dSysRobotLevels),
            RECORD(dSysRobot),
            RECORD(cPlayRobot),
            RECORD(cPlayMine),
            RECORD(dSysMine),
            RECORD(nRobotData),
            RECORD(nRobotEnhanceReturn),
            RECORD(nMineGetReturn),
            RECORD(dSkillActive),
            RECORD(dSkillAwaken),
            RECORD(cSkill),
            RECORD(nSkillReturn),
            RECORD(nSkillsReturn),
            RECORD(PassiveEffect),
            RECORD(dSkillPassive),
            RECORD(cSupplyData),
            RECORD(dSupply),
            RECORD(dTreasure),
            RECORD(nProps),
            RECORD(nLvAbilityInc),
            RECORD(nTreasureEnhanceReturn),
            RECORD(nTreasureSellReturn),
            RECORD(dGear),
            RECORD(dAwaken),
            RECORD(dExtraRarity),
            RECORD(dExtraAbility),
            RECORD(nGearReturn),
            RECORD(nGearComposeReturn),
            RECORD(nGearAwakenReturn)};
}
