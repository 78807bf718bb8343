#pragma once

#include <array>
#include <vector>

#include "combat/clip_states.h"
#include "combat/creature_class.h"
#include "combat/crowd_control.h"
#include "combat/shields.h"
#include "combat/timer.h"
#include "data/records/battle_type.h"
#include "data/records/fighters.h"
#include "data/records/stages.h"
#include "engine/base/geometry.h"
#include "engine/scene/component.h"

struct Combat;
class Particles;
enum class Ease;
class SkeletonView;
class SpriteView;

// Every fighter of the field: what it does and how that looks, how it comes and goes, walks, looks for
// targets, strikes, and takes what others do to it. Its object stands below one that lies at the world's
// origin. A fighter is made once and used again from wave to wave; BattleManager steps those that are shown.
class Fighter : public Component {
public:
    // What a fighter's health does when it is hit.
    enum eImmortal { ImtNormal, ImtOne, ImtDie, ImtComp };

    static inline bool B_BattlePause = true;  // nobody acts
    static inline Vec2 minArea, maxArea;      // where fighters may walk
    static void SetMinMaxArea(Vec2 v3min, Vec2 v3max) {
        minArea = v3min;
        maxArea = v3max;
    }

    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override;

    // Gives it its place on the field; its index is that of its slot, 0 for heroes.
    void Join(Combat& combat, eCreatureClass cls, int place, bool friendly);
    void WearSkeleton(const std::shared_ptr<const SkeletonData>& data);
    void SetLoading() { bLoading_ = true; }
    void SetZEffect(int iskillatk, int inormalatk, int isummonatk);  // counts from the next SetStatus on

    void Step(float dt, float realDt);  // one frame of acting …
    void StepMotion(float dt);  // … and of what happens to it by itself, also while the battle pauses

    void ChangeState(eState changestate);
    void ChangeStateForce(eState changestate);
    void SetAnim(std::string_view name, bool loop);  // without a change of state

    virtual void SetStatus(const CreatureStatus& status, bool bhpcurkeep, bool isrunaway, int igroup);
    void Summon(Vec3 v3pos, bool bfrontright);
    virtual void Summon();
    virtual void Unsummon();
    void MoveHome(Vec3 position) { SetPlace(position); }
    void Remove();                                       // at once, also one that still waits for its figure
    void SetBattleEnable(bool enable, float delay = 0);  // after Summon, which lets it act

    virtual void ChangeFront();  // towards the point where it goes
    float MoveToTarget();
    void MoveToDir(Vec2 moveVec);
    void FrontToTarget(float fdt);  // a rush
    void ForceStopRush();

    // What clips and skills may name as their steps.
    void CheckSkillState() { SearchTarget(); }
    void CheckCeremonyState() { ChangeState(eState::idle); }
    void CheckWarp_outState() { ChangeState(eState::idle); }
    void CheckDamage() { CheckAttack(); }
    void InitPos() { MoveToTarget(); }
    bool IsSkillAvail() const;
    float BackToTarget();            // one step away from it; what lies between them
    void FrontToTargetR(float fdt);  // a rush backwards
    void RandomMove();               // wanders about until it has been hit

    void AddSkillAvail(int key, eBattleType type);
    void ClearSkillAvail(eBattleType type) { Stack(type).clear(); }
    virtual void CheckSkill();
    virtual void CheckAttack();

    // What others do to it. What it refuses is dropped.
    virtual void GetDamage(const Hit& hit);
    virtual void GetDamagePure(int irate);             // of its whole health, past every defence
    virtual void GetHealPer(int irate, bool bsystem);  // bsystem: also while the battle pauses
    virtual void GetHeal(const BigInt& biheal);
    virtual void setShield(float ftime, int value);
    void SetDamageSec(const Hit& hit, float ftime, float foffset);
    void SetDecMove(float ftime, float fvalue);
    void SetIncHitDmg(float ftime, float fvalue);
    void SetStun(float ftime);
    void PushFrame(float fpushforce);
    void PushFrameForce(float fpushforce);
    void SetPull(const BigInt& bivalue, Vec3 to);
    void ResetDebuff();

    bool IsBattleAvail() const;  // shown, alive and arrived
    virtual float GetRange() const { return CalcStats.fRange; }
    eCreatureClass GetCreatureClass() const { return creatureClass_; }
    eMonsterType GetMonType() const { return monsterType_; }
    eState State() const { return animState_; }
    Vec3 GetPos() const;
    bool GetisFront() const { return bFrontRight; }
    float GetHpPer() const { return fHpCur; }
    const BigInt& Health() const { return biHpCur; }
    int Index() const { return IsHero() ? 0 : place_; }
    int Place() const { return place_; }
    bool Friendly() const { return bFriendly; }
    const CrowdControl& Crowd() const { return crowd_; }
    float WalkingSpeed() const;  // units a second

    ReCalcStats CalcStats;  // as they stand
    AddBuffStat buffStats;  // on top of the status
    int iId = -1;           // of the monster's row
    int iImmortal = ImtNormal;
    bool bDelay = false;                         // a skill holds it
    float fNAtkDecMov = 0, fNAtkDecMovTime = 0;  // a slow that its blows bring
    BigInt biAtkSkill, biAtkNormal, biAtkSummon;

protected:
    virtual void SearchTarget() {}
    virtual void AttackDamage() {}  // the blow lands
    virtual void calcPassiveStat() {}
    virtual void OnDie();
    virtual void ShowFront();  // turns its picture
    virtual void StepDead(float /*dt*/) {}
    virtual BigInt calcShield(const BigInt& bidmg) { return shields_.Absorb(bidmg); }
    virtual void setShieldEffet(bool /*ison*/) {}

    bool IsHero() const {
        return creatureClass_ == eCreatureClass::character || creatureClass_ == eCreatureClass::charEnemy;
    }
    bool Awake() const;   // it could act
    bool Acting() const;  // … and the battle runs
    void SetPresence(bool dead, bool summoning);
    void SetPlace(Vec3 position);
    void StepTowards(Vec2 point, float distance);  // and not out of the field
    void Enter(float seconds);                     // a new life begins, with nothing left of the last one
    void SummonEnd();
    void ForgetTarget();
    void SetHealth(BigInt health);
    void SetAttacks();  // from CalcStats.biAtk
    std::vector<int>& Stack(eBattleType type) {
        return type == eBattleType::HordeNight ? HN_stackSkillAvail : stackSkillAvail;
    }
    void Tint();

    Combat* combat_ = nullptr;
    SkeletonView* skAnim = nullptr;
    Particles* ptcHit = nullptr;
    SpriteView* shadow = nullptr;

    bool bDead = false;
    bool bSummon = false;    // on its way in or out
    bool bLoading_ = false;  // a summon waits for its figure
    bool bSummonNeed_ = false;
    bool bFriendly = false;
    bool isMon = false;
    bool bFrontRight = true;
    bool bAttackable = false;  // ready for the next blow
    bool isHited = false;      // has been hit, or has noticed the hero
    bool bcoward = false;
    bool isdash = false;
    int iTargetIndex = -1;
    Vec3 v3TargetPos;
    float frecogRange = 10;  // how far a monster sees the hero
    float fTargetDistance = 9999;
    float fAttackTick = 0, fAttackTime = 1.2f;
    float fSearchTick = 0;
    float motionSpeed = 1;  // of the clips that strike
    float enterSeconds_ = 0.8f;
    float alpha_ = 1;
    int zSkillAtk = Damage::Rate, zNormalAtk = Damage::Rate, zSummonAtk = Damage::Rate;
    int64_t iDmgFinal = Damage::Rate;
    BigInt biHpCur = 10;
    float fHpCur = 1;
    std::vector<int> stackSkillAvail, HN_stackSkillAvail;  // skills that are ready, the next one last
    CrowdControl crowd_;
    Shields shields_;

private:
    static constexpr float F_SearchTime = 0.1f;
    static constexpr float fdefaultMov = 10;  // units a second at full speed

    void HandleAnimEvent(int event);
    void Play(eState state);
    void Search(float dt);
    void TryAttack();
    void Rush(float realDt);
    void Glide(Vec3 way, float seconds, Ease ease);
    void Scale(float size);
    void Flash();
    void Fall();  // its health is gone

    eCreatureClass creatureClass_ = eCreatureClass::normal;
    eMonsterType monsterType_ = eMonsterType::None;
    int place_ = -1;
    eState animState_ = eState::idle;
    ClipStates clips_;
    bool bKnockBack = false;
    float fHitTick = 0;
    int hitCnt = 0;  // in the current second

    float backtime = 0;
    Vec2 moveVec;
    float dashDt = 0;

    // What happens to it by itself.
    Timer entering_, leaving_, waking_, flash_, shove_, glide_;
    float shoveFrom_ = 0, shoveBy_ = 0;
    Vec3 glideFrom_, glideWay_;
    Ease glideEase_{};

    Vec2 randomVec;  // where it wanders
    float randomMoveTick = 0;
    int randomMoveTime = 0;  // seconds until it goes elsewhere
};
