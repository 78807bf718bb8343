/*
 * Builds the hero's fighting status from the stat totals and the constant table, and works out a
 * dungeon's extra rewards. HeroStatus takes the damage cut, pierce, blow and critical values
 * through Rate, but the speeds, final damage and summon damage as plain totals.
 */
#include "battle/hero_status.h"

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "combat/fighters/hero.h"
#include "combat/hit.h"
#include "store/derived/stat_totals.h"
#include "store/families/player.h"

FighterStatus HeroStatus() {
    const StatTotals& total = StatTotals::Instance;
    const dConst& rules = *DataHandler::Const;
    return {.attack = total.Attack(),
            .health = total.Health(),
            .defense = total.Defense(),
            .damageCut = total.Rate(eEffectType::DmgDec),
            .pierce = total.Rate(eEffectType::Pierce),
            .criticalRate = total.Rate(eEffectType::CrtRate),
            .blowBonus = total.Rate(eEffectType::NormalAtk),
            .criticalDamage = float(total.Rate(eEffectType::CrtDam)),
            .moveSpeed = float(total.Total(eEffectType::Mov)),
            .attackSpeed = float(total.Total(eEffectType::Spd)),
            .range = float(rules.playerRange),
            .sight = float(rules.playerRecogRange),
            .finalDamage = total.Total(eEffectType::DmgFinal),
            .summonDamage = total.Total(eEffectType::SummonDmg)};
}

// The total includes the basic 100 %, which is taken off before the passives' part is added. A
// total of 130 % and 10 % from passives give 40 %.
int64_t DungeonBonus(eEffectType dungeon) {
    return StatTotals::Instance.Total(dungeon) - Damage::Rate +
           BattleManager::Field().hero.passives.Standing(dungeon);
}
