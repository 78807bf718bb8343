/*
 * Adds a cast's buffs to its caster and records the sum for each stat, so that the end of the cast
 * can take back exactly what it gave.
 */
#include "combat/skills/cast_buffs.h"

#include "combat/fighters/hero.h"

namespace {

constexpr std::pair<eActiveType, eEffectType> RaisedStats[] = {
    {eActiveType::incAtk, eEffectType::AtkBuff},
    {eActiveType::incDef, eEffectType::DefBase},
    {eActiveType::incCrt, eEffectType::CrtRate},
    {eActiveType::incCrtDam, eEffectType::CrtDam},
    {eActiveType::incPierce, eEffectType::Pierce},
    {eActiveType::incMove, eEffectType::Mov},
    {eActiveType::incSpd, eEffectType::Spd},
    {eActiveType::incSkillDmg, eEffectType::SkillDamage},
    {eActiveType::incNAtkDmg, eEffectType::NormalAtk},
    {eActiveType::addNormalAttack, eEffectType::NormalAtkAdd},
    {eActiveType::addNormalAttack, eEffectType::NormalAtkTarget},
    {eActiveType::addNormalAttackDmg, eEffectType::NormalAtkAddDmg}};

}  // namespace

// Whatever the skill's value is, its own `addNormalAttack` adds one hit and one target to basic attacks.
void CastBuffs::Grant(eActiveType kind, float seconds, const SkillPower& power) {
    AddBuff(kind, kind == eActiveType::addNormalAttack ? 1 : int(power.value), seconds);
    // Later calls in the same cast stop here, so that a skill with several buffs doesn't get those
    // of its awakenings several times.
    if (std::exchange(active_, true)) return;
    for (const SkillPower::Buff& buff : power.buffs) AddBuff(buff.kind, buff.value, seconds);
}

void CastBuffs::AddBuff(eActiveType kind, int value, float seconds) {
    // No row of RaisedStats has setShield, so a shield is never entered in buffs_ and RemoveAll
    // leaves it alone.
    if (kind == eActiveType::setShield) caster_.AddShield(seconds, value);
    for (const auto& [buffKind, stat] : RaisedStats) {
        if (buffKind != kind) continue;
        buffs_.Add(stat, value);
        caster_.AddBuff(stat, value);
    }
}

void CastBuffs::RemoveAll() {
    if (!active_) return;
    active_ = false;
    for (const auto& [buffKind, stat] : RaisedStats)
        if (buffs_[stat] != 0) caster_.AddBuff(stat, -buffs_[stat]);
    // Without the reset, the next RemoveAll would subtract these sums again.
    buffs_ = {};
}
