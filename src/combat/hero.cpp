/*
 * Drives a hero through a battle: it finds a target, walks to it, uses queued skills and strikes.
 * SearchTarget makes the decision and calls CheckSkill and CheckAttack; the latter only starts the
 * blow, and AttackDamage deals its harm. Events such as a hit, a blow or a used skill go through
 * Trigger to the passive skills. Their stats and buffs gather in stats_, from which
 * calcPassiveStat rebuilds CalcStats, the values that the blows use.
 */
#include "combat/hero.h"

#include <algorithm>
#include <limits>

#include "assets/sounds.h"
#include "combat/battle_host.h"
#include "combat/battle_skills.h"
#include "combat/combat.h"
#include "combat/damage_object.h"
#include "combat/effect_pools.h"
#include "data/records/goods.h"
#include "data/store/player.h"
#include "data/store/skills.h"
#include "data/store/stat_totals.h"
#include "engine/audio/audio.h"
#include "engine/base/log.h"
#include "engine/draw/particles.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Hero)

namespace {

using Damage::Part;
using Damage::Rate;

constexpr float EnterSeconds = 1.1f;
constexpr float SpeedLimit = 2;  // of blows, unless a passive lifts it
// The clip of a blow and the rest after it last a second together at full speed.
constexpr float RestSeconds = 1 - 0.433f;
constexpr float BlowShake = 0.3f;
constexpr float ThunderAhead = 5, LaserAhead = 1;

}  // namespace

void Hero::Bind(Binder& bind) {
    Fighter::Bind(bind);
    bind.Part("Muzzle", ptcMuzzle);
    bind.Part("shield", ptcShield);
    bind.Part("Heal", ptcHeal);
    bind.Value("hitSize", hitSize);
    enterSeconds_ = EnterSeconds;
    asNormalAttack = object->Add<AudioSource>();
    asNormalAttack->SetClip(Audio::Load("sfx/Slash"));
}

void Hero::SetStatus(const CreatureStatus& status, bool bhpcurkeep, bool isrunaway, int igroup) {
    Fighter::SetStatus(status, bhpcurkeep, isrunaway, igroup);
    // Rebuild starts from this copy, so later recalculations rest on the new status.
    stats_.base = status;
    calcAttackSpeed(CalcStats.fSpd);
}

// At a speed of 1 the rest is 0.567 seconds, at 2 it is 0.2835. A given speed of 2.5 is capped at
// 2 unless the limit is lifted. A speed of 0 or less gives an endless rest instead of a division
// by zero.
void Hero::calcAttackSpeed(float atkspd) {
    motionSpeed = atkspd / Rate;
    if (CalcStats.bSpdLimit) motionSpeed = std::min(motionSpeed, SpeedLimit);
    fAttackTime = motionSpeed > 0 ? RestSeconds / motionSpeed : std::numeric_limits<float>::max();
}

void Hero::calcPassiveStat() {
    // Rebuild returns fresh stats, which would lose the bonus that setAddAtk has stored for the
    // next blow.
    const int addAtk = CalcStats.iAddAtk;
    CalcStats = stats_.Rebuild(passives_, buffStats);
    CalcStats.iAddAtk = addAtk;
    // The maximum may have changed with the rebuilt stats, so the current health is set again.
    SetHealth(std::move(biHpCur));
    SetAttacks();
    calcAttackSpeed(CalcStats.fSpd);
    iImmortal = CalcStats.bImmortal ? ImtOne : ImtNormal;
    summonStat = stats_.Summons(passives_);
}

void Hero::Summon() {
    if (bLoading_) return Fighter::Summon();
    Enter(enterSeconds_);
    bDelay = false;
    ChangeStateForce(eState::warp_in);
    // Passives end before the buffs are cleared. One that takes back its buff on ending would
    // otherwise push a cleared sum below its neutral value. The night stats are kept; they have
    // their own ClearHordeNightStats.
    EndPassive();
    stats_.buffStat.initStat();
    combat_->field.ResetSummonCount();
    combat_->host.HeroEnters(*this);
}

void Hero::Unsummon() {
    SetPresence(bDead, true);
    bAttackable = bDelay = false;
    DisableShield();
    ChangeStateForce(eState::warp_out);
}

void Hero::OnDie() {
    Fighter::OnDie();
    if (bFriendly)
        combat_->host.DieFriendly();
    else
        combat_->host.DieEnemy(GetCreatureClass(), 0);
}

void Hero::SearchTarget() {
    if (!IsBattleAvail()) return;
    if (B_BattlePause) return ChangeState(eState::idle);
    fSearchTick = 0;
    iTargetIndex = combat_->targets.GetTargetIndex(bFriendly);
    if (iTargetIndex < 0) return ChangeState(eState::idle);
    v3TargetPos = combat_->targets.GetTargetPos(bFriendly, iTargetIndex);
    fTargetDistance = BattleTargets::CalcDistance(GetPos(), v3TargetPos);

    // The queue is used from its back. The entry -1 is no skill but a request to move, and is used
    // up here.
    auto& ready = Stack(combat_->field.battleType);
    if (!ready.empty() && ready.back() == -1) {  // asks for a step
        ready.pop_back();
        ChangeState(eState::move);
    } else {
        fUseSkillRange = ready.empty() ? 0 : combat_->skills.GetSkillRange(ready.back());
    }
    // The skill comes before the blow, since it may change the state to rush, which is tested
    // next. With a target at 4, a skill range of 6 and a blow range of 3, the hero tries the skill
    // and, if not rushing, then moves closer.
    if (fTargetDistance <= fUseSkillRange) CheckSkill();

    if (State() == eState::rush) {
        if (!isdash) CheckAttack();
    } else if (fTargetDistance > CalcStats.fRange) {
        ChangeState(eState::move);
    } else {
        CheckAttack();
    }
}

void Hero::CheckSkill() {
    auto& ready = Stack(combat_->field.battleType);
    if (crowd_.bStun || ready.empty() || iTargetIndex < 0) return;
    BattleSkills& skills = combat_->skills;
    const int key = ready.back();
    // The result decides what becomes of the key: 0 leaves it queued for another try, a negative
    // value drops it, and a positive one counts as a use. A key that is neither automatic nor the
    // chosen one keeps -1 and is dropped.
    int begun = -1;
    if (skills.GetAuto() || key == skills.GetUseSkillid()) {
        // Set before the skill starts, because StrikeDamage bases passive strikes on this skill.
        iuseSKill = key;
        calcPassiveStat();
        begun = skills.UseSkill({bFriendly, key, this, iTargetIndex, biAtkSkill, &CalcStats,
                                 stats_.base.iActiveLvInc, &summonStat});
    }
    if (begun == 0) return;
    // Removes every copy of the key, not just the one at the back.
    std::erase(ready, key);
    if (begun < 0) return;
    // Counted before Trigger, so passives that compare the number of skills used see this one
    // included.
    ++iSkillCount;
    Trigger(PassiveTrigger::UseSkill);
    if (skills.IsSummon(key)) EnableSummonPassive();
}

void Hero::CheckAttack() {
    // A stunned hero keeps its state, while one that has just struck or lacks a target goes idle.
    if (crowd_.bStun) return;
    if (!bAttackable || iTargetIndex < 0) return ChangeState(eState::idle);
    ChangeFront();
    ChangeState(eState::attack);
    if (Sounds::effectsOn) asNormalAttack->Play();
    ptcMuzzle->Play();
}

void Hero::AttackDamage() {
    if (B_BattlePause || !IsBattleAvail()) return;
    bAttackable = false;
    CombatDispatch& dispatch = combat_->dispatch;
    // The opponent deals one plain hit, without the box, passives or additional blows below.
    if (!bFriendly) {
        dispatch.DamageToFriendly(Reach::All(),
                                  {biAtkNormal, CalcStats.fCrtDam, CalcStats.iCrtRate, CalcStats.iPierce});
        return;
    }
    const Vec3 target = combat_->targets.GetTargetPos(true, iTargetIndex);
    // hitSize has just two values, so its y serves for depth as well as height.
    const Bounds box{target, {hitSize.x, hitSize.y, hitSize.y}};
    // Passives start before the stats are read, so what they change in CalcStats, such as iAddAtk,
    // already counts for this blow.
    Trigger(PassiveTrigger::NormalAtk);

    // Rebuild leaves the night's bonus targets out of iTargets, so they are added here.
    const int targets = CalcStats.iTargets + stats_.HordeNightStats.buffNAtkTarget;
    const BigInt blow = Part(biAtkNormal, CalcStats.iNAtkDmg);
    const auto strike = [&](const BigInt& atk) {
        dispatch.DamageToEnemyTargets(box, iTargetIndex, targets,
                                      {atk, CalcStats.fNCrtDmg + CalcStats.fCrtDam, CalcStats.iCrtRate,
                                       CalcStats.iPierce, CalcStats.iAddAtk},
                                      {BlowShake, 0});
    };
    strike(blow);
    if (const int thunder = combat_->field.night.blowThunder; thunder > 0)
        ThunderToEnemy(thunder, ePassiveEffect::ThunderTarget, true, 1, 0, true);
    // Additional blows are scaled from the first: if the two bonuses add up to a tenth of Rate, a
    // blow of 1000 is followed by blows of 1100.
    for (int i = 0; i < CalcStats.iNAddAtk + stats_.buffStat.buffAddNAtk; ++i)
        strike(Part(blow, Rate + CalcStats.iNAddDmg + stats_.buffStat.buffAddNAtkDmg));
    // The stored bonus covers all strikes of this blow and is then used up.
    CalcStats.iAddAtk = 0;
}

void Hero::GetDamage(const Hit& hit) {
    // The base class goes first, so that passives that depend on health judge it after the hit.
    Fighter::GetDamage(hit);
    HpMoreLessPassive();
    Trigger(PassiveTrigger::Hit);
}

void Hero::GetDamagePure(int irate) {
    Fighter::GetDamagePure(irate);
    HpMoreLessPassive();
    Trigger(PassiveTrigger::Hit);
}

void Hero::GetHealPer(int irate, bool bsystem) {
    ptcHeal->Play();
    Fighter::GetHealPer(irate, bsystem);
}

void Hero::GetHeal(const BigInt& biheal) {
    ptcHeal->Play();
    Fighter::GetHeal(biheal);
}

void Hero::setShield(float ftime, int value) {
    Fighter::setShield(ftime, value);
    setShieldEffet(true);
    Trigger(PassiveTrigger::EnableShield);
}

BigInt Hero::calcShield(const BigInt& bidmg) {
    BigInt passed = Fighter::calcShield(bidmg);
    if (shields_.Count() == 0) setShieldEffet(false);
    // The same trigger fires when a shield is gained and when one is hit, so a passive can check
    // the shields again in both cases.
    Trigger(PassiveTrigger::EnableShield);
    return passed;
}

void Hero::setShieldEffet(bool ison) {
    ptcShield->object->SetActive(ison);
}

void Hero::DisableShield() {
    shields_.Clear();
    setShieldEffet(false);
}

void Hero::setPassive(int idx, Passive* psv) {
    if (idx < 0 || idx >= int(passives_.size())) {
        Log::Error("Out of Index!");
        return;
    }
    Passive*& slot = passives_[size_t(idx)];
    // The old passive must end while it is still known here, or its effects would stay. A null psv
    // just empties the slot. The slots don't own their passives.
    if (slot) slot->EndPassive();
    slot = psv;
    if (psv && bFriendly) psv->slotNum = idx;
}

void Hero::Trigger(PassiveTrigger trigger) {
    // Events during the wait are dropped, not kept for later.
    if (passivesWait) return;
    for (Passive* passive : passives_) {
        if (!passive) continue;
        passive->Start(trigger);
        if (trigger == PassiveTrigger::UseSkill) passive->Start(PassiveTrigger::SkillMoreLess);
    }
}

// An inum of 1 means slot 0. The wait is tested first, so that a call held back doesn't use up the
// one start per battle.
void Hero::NonePassive(int inum) {
    if (passivesWait) return;
    if (inum == 0) {
        if (!std::exchange(isStartedPassive, true)) Trigger(PassiveTrigger::None);
    } else if (inum <= int(passives_.size()) && passives_[size_t(inum) - 1]) {
        passives_[size_t(inum) - 1]->Start(PassiveTrigger::None);
    }
}

void Hero::EndPassive() {
    for (Passive* passive : passives_)
        if (passive) passive->EndPassive();
    // Allows NonePassive(0) to start all of them again.
    isStartedPassive = false;
    iSkillCount = 0;
}

// Unlike EndPassive, this leaves running passives on and keeps the skill count.
void Hero::InitPassvie() {
    for (Passive* passive : passives_)
        if (passive) passive->RecalcAwaken();
    isStartedPassive = false;
}

// A buff is removed by subtracting, so the caller must pass the value that it added. Removing a
// shield this way does nothing. Other buffs reach CalcStats at the next calcPassiveStat.
void Hero::SetBuffStat(eBuff type, int ivalue, float ftime, bool badd) {
    if (type != eBuff::setShield)
        stats_.SetBuffStat(type, badd ? ivalue : -ivalue);
    else if (badd)
        setShield(ftime, ivalue);
}

// Nothing where no skill is known yet.
BigInt Hero::StrikeDamage(int ivalue, bool damageType) const {
    if (damageType) return Part(biAtkNormal, ivalue);
    const dSkillActive* skill = DataHandler::GetSkillActive(iuseSKill);
    if (!skill) return {};
    const int level = DataHandler::GetSkillLevel(cGoods::TSkillActive, iuseSKill);
    // If the skill gives 1.5 times Rate at this level and skill damage totals 2 times Rate, the
    // rate is 3 times Rate. A skill attack of 100 becomes 300, and an ivalue of half of Rate makes
    // it 150.
    const float rate = float(skill->atkValue + skill->atkValueInc * level) *
                       float(StatTotals::Instance.Total(eEffectType::SkillDamage) + CalcStats.iSkillDmg) /
                       Rate;
    return Part(Part(biAtkSkill, BigInt(double(rate))), ivalue);
}

Routine Hero::LaserToEnemy(int ivalue, ePassiveEffect target, bool damageType, int ilevel, float offset,
                           bool bfriendly) {
    // All that follows is read after the wait, so damage, position and facing are those of the
    // moment of the shot.
    co_await Seconds(offset);
    const BigInt damage = StrikeDamage(ivalue, damageType);
    if (damage.Sign() <= 0) co_return;
    LaserShot shot;
    shot.hit = {damage, CalcStats.fCrtDam, CalcStats.iCrtRate, CalcStats.iPierce, 0, 0};
    shot.grown = ilevel >= DataHandler::Const->SecondAwaken;
    shot.bfriendly = bfriendly;
    shot.bfrontRight = bFrontRight;
    shot.from = GetPos();
    // Laser kinds without a target start a little ahead of the hero, on the side he faces.
    if (target == ePassiveEffect::LaserTarget || target == ePassiveEffect::LaserTargetS)
        shot.itarget = combat_->targets.GetTargetIndex(bFriendly);
    else
        shot.from.x += bFrontRight ? LaserAhead : -LaserAhead;
    combat_->skills.ShootLaser(shot);
}

Routine Hero::ThunderToEnemy(int ivalue, ePassiveEffect target, bool damageType, int ilevel, float offset,
                             bool bfriendly) {
    co_await Seconds(offset);
    // Kinds that are neither forward nor at a target strike where the hero stands.
    Vec3 at = GetPos();
    switch (target) {
        case ePassiveEffect::ThunderForward:
        case ePassiveEffect::ThunderForwardS: at.x += bFrontRight ? ThunderAhead : -ThunderAhead; break;
        case ePassiveEffect::ThunderTarget:
        case ePassiveEffect::ThunderTargetS:
            at = combat_->targets.GetTargetPos(bFriendly, iTargetIndex);
            break;
        default: break;
    }
    const BigInt damage = StrikeDamage(ivalue, damageType);
    if (damage.Sign() <= 0) co_return;
    const bool first = ilevel < DataHandler::Const->FirstAwaken;
    DamageObject& thunder = first ? combat_->effects->GetThunderB() : combat_->effects->GetThunderP();
    // The last zeros keep the bonus for the next normal attack out of this strike.
    thunder.StartEffect(at, {damage, CalcStats.fNCrtDmg, CalcStats.iCrtRate, CalcStats.iPierce, 0, 0},
                        bfriendly);
}
