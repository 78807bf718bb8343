#include "battle/hero_status.h"

#include "data/store/buff_mgr.h"
#include "data/store/player.h"

CreatureStatus HeroStatus() {
    const BuffMgr& total = BuffMgr::Instance;
    const dConst& rules = *DataHandler::Const;
    return {total.GetCharAtk(),
            total.GetCharHp(),
            total.GetCharDef(),
            total.GetDecDmg(),
            float(total.GetCharCrtDam()),
            float(total.GetCharMov()),
            float(total.GetCharSpd()),
            float(rules.playerRange),
            float(rules.playerRecogRange),
            total.GetCharPierce(),
            total.GetCharCrtRate(),
            total.GetNormalAtk(),
            total.GetTotalDmgFinal(),
            total.GetActiveLvInc(),
            total.GetPassiveLvInc(),
            total.GetSummonDmg()};
}
