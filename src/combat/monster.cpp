/*
 * Steers a monster in battle and turns its hits, buffs and death into numbers and particles.
 * SearchTarget aims, measures the distance and either hands over to CheckAttack or starts moving,
 * while AttackDamage sends the hit through the combat's dispatch. SetBuffStat only adds to the
 * sums in buffStats; RecalcStat must follow with the same type before they count. OnDie resets the
 * clock that StepDead uses for fading.
 */
#include "combat/monster.h"

#include <algorithm>

#include "combat/battle_host.h"
#include "combat/combat.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Monster)

namespace {

constexpr float FadeAfter = 0.6f, FadeSeconds = 1;

// Relies on the order of eMonsterType, since it tests a range of values.
bool Bleeds(eMonsterType type) {
    return type >= eMonsterType::SmalllMonster && type <= eMonsterType::BigMonster;
}

}  // namespace

void Monster::Bind(Binder& bind) {
    Fighter::Bind(bind);
    bind.Part("hit2", ptcHit2);
    bind.Part("hit3", ptcHit3);
    bind.Part("ptcDie", ptcDieEffect);
}

void Monster::SetStatus(const CreatureStatus& status, bool bhpcurkeep, bool isrunaway, int igroup) {
    // RecalcStat starts from this copy, so a stat can be worked out again and again without its
    // buffs piling up.
    base_ = status;
    Fighter::SetStatus(status, bhpcurkeep, isrunaway, igroup);
    isHited = false;
}

void Monster::ShowFront() {
    Fighter::ShowFront();
    object->SetTurned(!bFrontRight);
}

void Monster::Aim() {
    const Vec3 target = combat_->targets.GetTargetPos(bFriendly, iTargetIndex);
    // A coward aims at the point opposite the target: standing at 3 with the target at 5, it heads
    // for 3 * 2 - 5 = 1.
    v3TargetPos = bcoward ? GetPos() * 2 + target * -1 : target;
}

void Monster::SearchTarget() {
    if (!Awake()) return;
    if (B_BattlePause) return ChangeState(eState::idle);
    fSearchTick = 0;
    Aim();
    fTargetDistance = BattleTargets::CalcDistance(GetPos(), v3TargetPos);
    if (combat_->field.battleType == eBattleType::RobotDungeon) CalcStats.fRange = 9999;
    // A monster whose attack is zero doesn't attack even within range, but goes on moving.
    if (fTargetDistance <= CalcStats.fRange && biAtkNormal.Sign() != 0) return CheckAttack();
    if (BattleTargets::CalcDistance(GetPos(), combat_->targets.GetPlayerPos()) <= frecogRange) isHited = true;
    ChangeState(eState::move);
}

void Monster::AttackDamage() {
    if (B_BattlePause || !IsBattleAvail()) return;
    CombatDispatch& dispatch = combat_->dispatch;
    const Hit hit{biAtkNormal, CalcStats.fCrtDam, CalcStats.iCrtRate, CalcStats.iPierce};
    if (bFriendly) {
        dispatch.DamageToEnemy(iTargetIndex, hit, {0, 10});
        if (fNAtkDecMov > 0) dispatch.DecMovToEnemy(iTargetIndex, fNAtkDecMovTime, fNAtkDecMov);
    } else {
        // This side's hit goes to Reach::All(), whereas a friendly monster hits only around its
        // own target index.
        dispatch.DamageToFriendly(Reach::All(), hit);
        if (fNAtkDecMov > 0) dispatch.DecMovToFriendly(Reach::All(), fNAtkDecMovTime, fNAtkDecMov);
    }
}

void Monster::GetDamage(const Hit& hit) {
    Fighter::GetDamage(hit);
    Aim();
    if (!IsBattleAvail() || !Bleeds(GetMonType())) return;
    ptcHit2->Play();
    // The first effect starts again with each hit; this one is left to finish if it is still
    // playing.
    if (!ptcHit3->Playing()) ptcHit3->Play();
}

void Monster::OnDie() {
    Fighter::OnDie();
    ptcHit2->Stop();
    ptcHit3->Stop();
    dead_ = 0;
    combat_->host.DieEnemy(GetCreatureClass(), Index());
}

void Monster::StepDead(float dt) {
    const float before = dead_;
    dead_ += dt;
    if (dead_ < FadeAfter) return;
    // The comparison with the time before this step holds only in the step that crosses FadeAfter,
    // so the particles start once. At 1.1 seconds, alpha is 1 - 0.5 = 0.5.
    if (before < FadeAfter && GetMonType() != eMonsterType::SmallObject) ptcDieEffect->Play();
    alpha_ = std::max(1 - (dead_ - FadeAfter) / FadeSeconds, 0.f);
    Tint();
}

void Monster::SetBuffStat(eEffectType type, int ivalue) {
    switch (type) {
        case eEffectType::DefBase: buffStats.buffDef += ivalue; break;
        case eEffectType::AtkBuff: buffStats.buffAtk += ivalue; break;
        case eEffectType::Mov: buffStats.buffMov += float(ivalue); break;
        case eEffectType::Spd: buffStats.BuffSpd += float(ivalue); break;
        case eEffectType::Pierce: buffStats.buffPierce += ivalue; break;
        case eEffectType::DmgDec: buffStats.buffDmgDec += ivalue; break;
        default: break;
    }
}

void Monster::RecalcStat(eEffectType type) {
    switch (type) {
        case eEffectType::DefBase: CalcStats.biDef = base_.biDef + buffStats.buffDef; break;
        case eEffectType::AtkBuff:
            // Goes into biAtkNormal and leaves CalcStats.biAtk alone, so a repeated call doesn't
            // apply the buff twice.
            biAtkNormal = Damage::Part(CalcStats.biAtk, buffStats.buffAtk);
            if (iDmgFinal != Damage::Rate) biAtkNormal = Damage::Part(biAtkNormal, iDmgFinal);
            break;
        case eEffectType::Mov: CalcStats.fMov = base_.fMov + buffStats.buffMov; break;
        case eEffectType::Spd: CalcStats.fSpd = base_.fSpd + buffStats.BuffSpd; break;
        case eEffectType::Pierce: CalcStats.iPierce = base_.iPierce + buffStats.buffPierce; break;
        case eEffectType::DmgDec:
            // This is the rate that remains after both reductions, so a larger buff makes it
            // smaller.
            CalcStats.decDmg = Damage::Rate - base_.iDecDmg - buffStats.buffDmgDec;
            break;
        default: break;
    }
}
