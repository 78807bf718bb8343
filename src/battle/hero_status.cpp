#include "battle/hero_status.h"

#include "data/store/player.h"
#include "data/store/stat_totals.h"

CreatureStatus HeroStatus() {
    const StatTotals& total = StatTotals::Instance;
    const dConst& rules = *DataHandler::Const;
    return {total.Attack(),
            total.Health(),
            total.Defense(),
            total.Rate(eEffectType::DmgDec),
            float(total.Rate(eEffectType::CrtDam)),
            float(total.Total(eEffectType::Mov)),
            float(total.Total(eEffectType::Spd)),
            float(rules.playerRange),
            float(rules.playerRecogRange),
            total.Rate(eEffectType::Pierce),
            total.Rate(eEffectType::CrtRate),
            total.Rate(eEffectType::NormalAtk),
            total.Total(eEffectType::DmgFinal),
            total.Rate(eEffectType::ActiveLvInc),
            total.Rate(eEffectType::PassiveLvInc),
            total.Total(eEffectType::SummonDmg)};
}
