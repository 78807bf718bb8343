/*
 * Adds progress to the counters of the guide's current mission. The switch picks one counter by
 * condition, and the lifetime counters of cTotalRecord stay as they are.
 */
#include "data/records/play_records.h"

void cTotalRecord::CountForMission(eCondition cond, int count) {
    using enum eCondition;
    switch (cond) {
        case MonsterCnt:
        case MonsterCntNew: missionRecord.MonsterKillCnt += count; break;
        case SupplyUse:
        case SupplyUseNew: missionRecord.SupplyUseCntNew += count; break;
        case EnhanceRobot: missionRecord.EnhanceRobotCnt += count; break;
        case GachaWeapon:
        case GachaWeaponNew: missionRecord.GachaWeaponCnt += count; break;
        case GachaSkill:
        case GachaSkillNew: missionRecord.GachaSkillCnt += count; break;
        case GachaPet:
        case GachaPetNew: missionRecord.GachaPetCnt += count; break;
        case GachaTreasure:
        case GachaTreasureNew: missionRecord.GachaTreasureCnt += count; break;
        // Conditions without a counter here change nothing, so callers needn't filter them first.
        default: break;
    }
}
