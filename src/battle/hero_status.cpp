#include "battle/hero_status.h"

#include "data/store/player.h"
#include "data/store/stat_totals.h"

CreatureStatus HeroStatus() {
    const StatTotals& total = StatTotals::Instance;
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
            total.GetActiveLevelInc(),
            total.GetPassiveLevelInc(),
            total.GetSummonDmg()};
}
