#include "data/records/play_records.h"

void cTotalRecord::AddLocalDatas(eCondition cond, int addcnt) {
    using enum eCondition;
    switch (cond) {
        case MonsterCnt:
        case MonsterCntNew: Localdatas.MonsterKillCnt += addcnt; break;
        case SupplyUse:
        case SupplyUseNew: Localdatas.SupplyUseCntNew += addcnt; break;
        case EnhanceRobot: Localdatas.EnhanceRobotCnt += addcnt; break;
        case GachaWeapon:
        case GachaWeaponNew: Localdatas.GachaWeaponCnt += addcnt; break;
        case GachaSkill:
        case GachaSkillNew: Localdatas.GachaSKillCnt += addcnt; break;
        case GachaPet:
        case GachaPetNew: Localdatas.GachaPetCnt += addcnt; break;
        case GachaTreasure:
        case GachaTreasureNew: Localdatas.GachaTreasureCnt += addcnt; break;
        default: break;
    }
}
