#include "data/records/play_records.h"

void cTotalRecord::AddLocalDatas(eCondition cond, int count) {
    using enum eCondition;
    switch (cond) {
        case MonsterCnt:
        case MonsterCntNew: Localdatas.MonsterKillCnt += count; break;
        case SupplyUse:
        case SupplyUseNew: Localdatas.SupplyUseCntNew += count; break;
        case EnhanceRobot: Localdatas.EnhanceRobotCnt += count; break;
        case GachaWeapon:
        case GachaWeaponNew: Localdatas.GachaWeaponCnt += count; break;
        case GachaSkill:
        case GachaSkillNew: Localdatas.GachaSKillCnt += count; break;
        case GachaPet:
        case GachaPetNew: Localdatas.GachaPetCnt += count; break;
        case GachaTreasure:
        case GachaTreasureNew: Localdatas.GachaTreasureCnt += count; break;
        default: break;
    }
}
