#pragma once

#include "combat/fighter.h"
#include "combat/hero_stats.h"
#include "data/records/skills.h"

class AudioSource;

// The player's hero, or its opponent in a duel: strikes up to three enemies at a blow, uses skills, and has
// three passive ones.
class Hero : public Fighter {
public:
    void Bind(Binder& bind) override;

    void SetStatus(const CreatureStatus& status, bool bhpcurkeep, bool isrunaway, int igroup) override;
    using Fighter::Summon;
    void Summon() override;
    void Unsummon() override;
    void CheckSkill() override;
    void CheckAttack() override;

    void GetDamage(const Hit& hit) override;
    void GetDamagePure(int irate) override;
    void GetHealPer(int irate, bool bsystem) override;
    void GetHeal(const BigInt& biheal) override;
    void setShield(float ftime, int value) override;
    void DisableShield();
    int GetShield() const { return shields_.Count(); }

    // Passive skills.
    void setPassive(int idx, Passive* psv);
    const PassiveSlots& Passives() const { return passives_; }
    void NonePassive(int inum);  // those that are always on: all, once a battle, or only the one of 1, 2, 3
    void Trigger(PassiveTrigger trigger);
    void TimePassive() { Trigger(PassiveTrigger::Time); }
    void HpMoreLessPassive() { Trigger(PassiveTrigger::HpMoreLess); }
    void EnableSummonPassive() { Trigger(PassiveTrigger::EnableSummon); }
    void EndPassive();
    void InitPassvie();

    void SetBuffStat(eBuff type, int ivalue, float ftime, bool badd);
    void SetHordeNightStat(eEffectType type, int ivalue) { stats_.SetHordeNightStat(type, ivalue); }
    void ClearHordeNightStats() { stats_.HordeNightStats.initStat(); }
    void setAddAtk(int ivalue) { CalcStats.iAddAtk = ivalue; }  // for the next normal attack
    // Strikes by a passive skill, from the sky also after a blow in a night's run. `offset` seconds from now;
    // their kind says where. `damageType`: of the normal attack, else of the last skill.
    Routine LaserToEnemy(int ivalue, ePassiveEffect target, bool damageType, int ilevel, float offset,
                         bool bfriendly);
    Routine ThunderToEnemy(int ivalue, ePassiveEffect target, bool damageType, int ilevel, float offset,
                           bool bfriendly);
    const AddSummonStat& GetSummonStats() const { return summonStat; }
    int GetSkillCount() const { return iSkillCount; }

    bool passivesWait = false;  // the battle holds them back for a while

protected:
    void SearchTarget() override;
    void AttackDamage() override;
    void OnDie() override;
    void calcPassiveStat() override;
    BigInt calcShield(const BigInt& bidmg) override;
    void setShieldEffet(bool ison) override;

private:
    void calcAttackSpeed(float atkspd);
    BigInt StrikeDamage(int ivalue, bool damageType) const;

    HeroStats stats_;
    AddSummonStat summonStat;
    PassiveSlots passives_{};
    bool isStartedPassive = false;
    int iSkillCount = 0;  // used since it came
    int iuseSKill = 0;    // the last one that it tried
    float fUseSkillRange = 0;

    Vec2 hitSize{3, 2};  // of the box around its target in which a blow strikes
    AudioSource* asNormalAttack = nullptr;
    Particles *ptcMuzzle = nullptr, *ptcShield = nullptr, *ptcHeal = nullptr;
};
