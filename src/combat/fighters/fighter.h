#pragma once

#include "combat/fighters/figure.h"
#include "combat/fighters/motion.h"
#include "combat/fighters/stats.h"
#include "combat/fighters/vitality.h"
#include "combat/rank.h"
#include "data/records/stages.h"
#include "engine/scene/component.h"

struct Combat;
class Particles;

// Anything on the field that can be hurt: how it comes and goes, walks to its target and strikes, and what it
// lets others do to it. It is made once and used again from wave to wave; Combat steps those that are shown.
class Fighter : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override;

    void Join(Combat& combat, Rank rank, int place);
    void Step(float dt, float realDt);  // one frame of acting
    virtual void StepMotion(float dt);  // one frame of fading, landing and being shoved, also in a pause

    void MoveTo(Vec2 point) { motion_.MoveTo(point); }
    void Rest();  // stands still until it has something to do
    void PlayClip(std::string_view name, bool loop) { figure_.PlayClip(name, loop); }
    void Die();
    virtual void Remove();  // from the field, at once

    // What others do to it; rates are millionths. What it refuses is dropped.
    void TakeHit(const Hit& hit);
    void LoseHealth(int rate);  // of the whole, past every defense
    void Burn(const Hit& hit, float seconds, float interval);
    void Slow(float seconds, float part);
    void Expose(float seconds, int rate);
    void Stun(float seconds);
    void Push(float force);
    void Pull(int rate, Vec3 to);
    virtual void Heal(const BigInt& points);
    void HealShare(int rate);
    virtual void Shield(float seconds, int rate);
    void Cure();
    void Buff(eEffectType type, int value);  // for this life, or until the opposite value takes it back
    void SetProtection(Protection protection) { vitality_.protection = protection; }

    Rank GetRank() const { return rank_; }
    Side GetSide() const { return rank_ == Rank::Hero ? Side::Friendly : Side::Enemy; }
    eMonsterType Type() const { return type_; }
    int Place() const { return place_; }
    bool CanFight() const;  // shown, alive and arrived
    Activity Doing() const { return figure_.Doing(); }
    Vec3 Position() const { return motion_.Position(); }
    bool FacesRight() const { return figure_.FacesRight(); }
    float WalkingSpeed() const;  // units a second
    const FighterStats& Stats() const { return stats_; }
    const BigInt& Health() const { return vitality_.Health(); }
    float HealthLeft() const { return vitality_.Left(); }  // 0 to 1
    int ShieldCount() const { return vitality_.shields.Count(); }
    const CrowdControl& Crowd() const { return vitality_.crowd; }
    SkeletonView& Skeleton() const { return figure_.Skeleton(); }

protected:
    virtual bool Act(float dt, float realDt) = 0;  // false: it neither walks nor strikes in this frame
    virtual void Search() = 0;                     // for a target, and what to do about it
    virtual void Attack();                         // begins a blow when it is ready
    virtual void LandBlow() = 0;
    virtual void Rebuild() = 0;     // its stats, from status and buffs
    virtual void Struck() = 0;      // it has been hurt, or would have been
    virtual void Fall() { Die(); }  // its health is gone
    virtual void Died() = 0;
    virtual BigInt AttackAfterBonuses(const BigInt& attack) const { return attack; }  // before its defense
    virtual void Flinch();
    virtual float Reach() const { return range_; }  // how near to its goal it strikes

    void Appear(Vec2 at, bool facesRight, float seconds);  // a new life begins
    void SetPresence(bool dead, bool warping);
    void SetStats(FighterStats stats);
    void Aim(Vec3 goal);
    void KnockBack(float force);
    bool Awake() const;   // it could act
    bool Acting() const;  // … and the battle runs
    bool Dead() const { return dead_; }

    Combat* combat_ = nullptr;
    Figure figure_;
    Motion motion_;
    Vitality vitality_;
    FighterStatus status_;
    Buffs buffs_;
    eMonsterType type_ = eMonsterType::SmallMonster;

    Vec3 goal_;              // where it walks
    float distance_ = 0;     // … and how far that was when it last looked
    float range_ = 0;        // from which it strikes
    float restSeconds_ = 0;  // between two blows
    bool ready_ = false;     // for the next one
    bool alert_ = false;     // it strikes as soon as a step brings it within range
    bool fleeing_ = false;
    float swerve_ = 0;  // to the left of its straight way, as a part of it

private:
    void Hear(ClipEvent event);
    void Think(float dt);
    void Walk(float dt);
    void LookAround();
    void ShowHit(const Taken& taken);
    void ShowSlow();

    FighterStats stats_;
    Particles *hitEffect_ = nullptr, *slowEffect_ = nullptr;
    Rank rank_ = Rank::Normal;
    int place_ = -1;
    bool dead_ = false;
    bool warping_ = false;  // on its way in or out
    bool slowShown_ = false;
    float rested_ = 0, sinceSearch_ = 0;
    Timer entering_, lying_;
};
