#pragma once

#include "combat/fighters/fighter_stats.h"
#include "combat/fighters/figure.h"
#include "combat/fighters/health.h"
#include "combat/fighters/motion.h"
#include "combat/rank.h"
#include "data/records/stages.h"
#include "engine/scene/component.h"

struct Combat;
class Particles;

// Anything on the field that can be hurt: how it appears and disappears, walks to its target and attacks, and
// what others can do to it. Fighters are reused from wave to wave; Combat steps those that are shown.
class Fighter : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override;

    void Join(Combat& combat, Rank rank, int slot);
    void Step(float dt, float realDt);  // Advances its actions by a frame.
    // Advances fading, landing and knock-backs by a frame, also in a pause.
    virtual void StepMotion(float dt);

    void SetPosition(Vec2 point) { motion_.SetPosition(point); }
    void StandStill();  // Stands until it has something to do.
    void PlayClip(std::string_view name, bool loop) { figure_.PlayClip(name, loop); }
    void Die();
    virtual void Remove();  // Hides it without an animation.

    // What others do to it. Rates are in millionths; those of healing and shields refer to its maximum
    // health. A fighter who can't act ignores most of it.
    void TakeHit(const Hit& hit);
    void LoseHealth(int rate);  // Takes this rate of its maximum health, whatever protects it.
    void Burn(const Hit& hit, float seconds, float interval);
    void Slow(float seconds, float fraction);
    void AddVulnerability(float seconds, int rate);  // Raises the damage that it takes.
    void Stun(float seconds);
    void Push(float force);            // Knocks it back by half the force, in units, but at most 10.
    void Pull(int rate, Vec3 center);  // Moves it closer; a full rate moves it to the center.
    virtual void Heal(const BigInt& points);
    void HealByRate(int rate);
    virtual void AddShield(float seconds, int rate);
    void Cure();  // Ends all slows, stuns, burns, pushes and the like.
    // The buff lasts until the fighter leaves the field or the opposite value is added.
    void AddBuff(eEffectType type, int value);
    void SetProtection(Protection protection) { health_.protection = protection; }

    Rank GetRank() const { return rank_; }
    Side GetSide() const { return rank_ == Rank::Hero ? Side::Friendly : Side::Enemy; }
    eMonsterType MonsterType() const { return type_; }
    int Slot() const { return slot_; }
    bool CanFight() const;  // Returns true if it is shown, alive and arrived.
    Activity GetActivity() const { return figure_.GetActivity(); }
    Vec3 Position() const { return motion_.Position(); }
    bool FacesRight() const { return figure_.FacesRight(); }
    float WalkingSpeed() const;  // Units a second.
    const FighterStats& Stats() const { return stats_; }
    const BigInt& HealthPoints() const { return health_.Points(); }
    float HealthFraction() const { return health_.Fraction(); }  // 0 to 1.
    int ShieldCount() const { return health_.shields.Count(); }
    const CrowdControl& GetCrowdControl() const { return health_.crowdControl; }
    SkeletonView& Skeleton() const { return figure_.Skeleton(); }

protected:
    // Returns false if it neither walks nor attacks by itself in this frame.
    virtual bool PrepareFrame(float dt, float realDt) = 0;
    virtual void FindTarget() = 0;  // Finds its target, and walks there or attacks it.
    virtual void Attack();          // Stands still if the next attack isn't ready.
    virtual void DealAttackDamage() = 0;
    virtual void UpdateStats() = 0;
    virtual void OnHit() = 0;  // Called after each hit, even if it missed, and after LoseHealth.
    virtual void OnHealthEmpty() { Die(); }
    virtual void OnDied() = 0;
    // Returns the attack of a hit that this fighter takes, with the bonuses against it, before defense.
    virtual BigInt IncomingAttack(const BigInt& attack) const { return attack; }
    virtual void PlayHitReaction();

    // Begins a new life. The fighter can fight after `enterSeconds`.
    void Appear(Vec2 position, bool facesRight, float enterSeconds);
    void SetPresence(bool dead, bool warping);
    void SetStats(FighterStats stats);
    void SetDestination(Vec3 destination);
    void KnockBack(float force);
    bool IsAwake() const;  // Returns true if it can fight and doesn't sleep.
    bool CanAct() const;   // Returns true if it is awake and the battle isn't paused.
    bool IsDead() const { return dead_; }

    Combat* combat_ = nullptr;
    Figure figure_;
    Motion motion_;
    Health health_;
    BaseStats baseStats_;
    Buffs buffs_;
    eMonsterType type_ = eMonsterType::SmallMonster;

    Vec3 destination_;               // The point to which it walks.
    float destinationDistance_ = 0;  // The distance to its destination after the last step.
    float attackRange_ = 0;          // The distance from its destination at which it attacks, in units.
    float attackDelay_ = 0;  // Seconds until an attack is ready. Only a hero waits again after each one.
    bool attackReady_ = false;
    bool alert_ = false;  // It attacks as soon as a step brings it within range.
    bool fleeing_ = false;

private:
    void HandleClipEvent(ClipEvent event);
    void Think(float dt);
    void Walk(float dt);
    void UpdateTarget();
    void ShowHit(const HitOutcome& outcome);
    void UpdateSlowEffect();

    FighterStats stats_;
    Particles *hitEffect_ = nullptr, *slowEffect_ = nullptr;
    Rank rank_ = Rank::Common;
    int slot_ = -1;
    bool dead_ = false;
    bool warping_ = false;  // Entering or leaving.
    bool slowShown_ = false;
    float attackDelayElapsed_ = 0, searchElapsed_ = 0;
    Timer enterTimer_, corpseTimer_;
};
