#include "battle/hero_stats.h"

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "combat/hit.h"
#include "store/derived/stat_totals.h"
#include "store/families/player.h"

BaseStats CalculateHeroStats() {
    const StatTotals& total = StatTotals::Instance;
    const dConst& rules = *DataHandler::Const;
    return {.attack = total.Attack(),
            .health = total.Health(),
            .defense = total.Defense(),
            .damageReduction = total.TotalInt(eEffectType::DmgDec),
            .pierce = total.TotalInt(eEffectType::Pierce),
            .criticalRate = total.TotalInt(eEffectType::CrtRate),
            .basicAttackBonus = total.TotalInt(eEffectType::NormalAtk),
            .criticalDamage = float(total.TotalInt(eEffectType::CrtDam)),
            .moveSpeed = float(total.Total(eEffectType::Mov)),
            .attackSpeed = float(total.Total(eEffectType::Spd)),
            .range = float(rules.playerRange),
            .sight = float(rules.playerRecogRange),
            .finalDamage = total.Total(eEffectType::DmgFinal),
            .summonDamage = total.Total(eEffectType::SummonDmg)};
}

void HealHero(const BigInt& points) {
    Battle& battle = BattleManager::CurrentBattle();
    if (battle.flow.IsFighting()) battle.combat.targets.Friends().Heal(points);
}

int64_t DungeonBonus(eEffectType effect) {
    // The total is the whole rate: 100 % without any bonus.
    return StatTotals::Instance.Total(effect) - FullRate +
           BattleManager::CurrentBattle().hero.passives.PermanentBonus(effect);
}
