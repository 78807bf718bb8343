#include "combat/skills/cast_buffs.h"

#include "combat/fighters/hero.h"

namespace {

constexpr std::pair<eActiveType, eEffectType> Raises[] = {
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

void CastBuffs::Grant(eActiveType kind, float seconds, const SkillPower& power) {
    Give(kind, kind == eActiveType::addNormalAttack ? 1 : int(power.value), seconds);
    if (std::exchange(any_, true)) return;
    for (const SkillPower::Buff& buff : power.buffs) Give(buff.kind, buff.value, seconds);
}

void CastBuffs::Give(eActiveType kind, int value, float seconds) {
    if (kind == eActiveType::setShield) caster_.Shield(seconds, value);
    for (const auto& [raiser, stat] : Raises) {
        if (raiser != kind) continue;
        given_.Add(stat, value);
        caster_.Buff(stat, value);
    }
}

void CastBuffs::TakeBack() {
    if (!any_) return;
    any_ = false;
    for (const auto& [raiser, stat] : Raises)
        if (given_[stat] != 0) caster_.Buff(stat, -given_[stat]);
    given_ = {};
}
