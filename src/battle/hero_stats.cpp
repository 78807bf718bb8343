/*
 * Turns the player's stat totals into numbers for the battle: the hero's base stats, a dungeon's
 * bonus and the limit that a stat has reached. It also heals the hero during a fight.
 * CalculateHeroStats needs only the totals and the constant table, while healing, the dungeon
 * bonus and the limit on attack speed also use the current battle.
 */
#include "battle/hero_stats.h"

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "combat/hit.h"
#include "store/derived/stat_totals.h"
#include "store/families/player.h"

namespace {

// Returns 0 if the effect has no limit.
int64_t LimitOf(eEffectType effect) {
    switch (effect) {
        case eEffectType::Pierce:
        case eEffectType::CrtRate: return FullRate;
        case eEffectType::Spd: {
            const PassiveSlots& passives = BattleManager::CurrentBattle().hero.passives;
            // A permanent AtkLimit bonus above 0 removes the limit on attack speed.
            const bool isLifted = passives.PermanentBonus(eEffectType::AtkLimit) > 0;
            // The maximum is a factor, so it is multiplied by FullRate to be comparable with the
            // totals.
            return isLifted ? 0 : int64_t(Hero::MaxAttackSpeed * FullRate);
        }
        default: return 0;
    }
}

}  // namespace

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
    // Outside a fight the points are dropped, not saved for later.
    if (battle.flow.IsFighting()) battle.combat.targets.Friends().Heal(points);
}

// For example, a total of 120 % and a permanent bonus of 5 % give 25 %.
int64_t DungeonBonus(eEffectType effect) {
    // The total is the whole rate: 100 % without any bonus.
    return StatTotals::Instance.Total(effect) - FullRate +
           BattleManager::CurrentBattle().hero.passives.PermanentBonus(effect);
}

int64_t ReachedLimit(eEffectType effect) {
    const int64_t limit = LimitOf(effect);
    // A Pierce total of 130 % returns the limit of 100 %, and one of 90 % returns 0. An effect
    // without a limit gives 0 on both branches.
    return StatTotals::Instance.Total(effect) >= limit ? limit : 0;
}
