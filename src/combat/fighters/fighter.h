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

    void MoveTo(Vec2 point) { motion_.MoveTo(point); }
    void Rest();  // Stands until it has something to do.
    void PlayClip(std::string_view name, bool loop) { figure_.PlayClip(name, loop); }
    void Die();
    virtual void Remove();  // Hides it without an animation.

    // What others do to it; rates are in millionths. A fighter who can't act ignores most of it.
    void TakeHit(const Hit& hit);
    void LoseHealth(int rate);  // Takes a part of its maximum health, whatever protects it.
    void Burn(const Hit& hit, float seconds, float interval);
    void Slow(float seconds, float fraction);
    void Expose(float seconds, int rate);
    void Stun(float seconds);
    void Push(float force);
    void Pull(int rate, Vec3 center);
    virtual void Heal(const BigInt& points);
    void HealShare(int rate);
    virtual void Shield(float seconds, int rate);
    void Cure();
    void Buff(eEffectType type, int value);  // Lasts until it dies or the opposite value is added.
    void SetProtection(Protection protection) { vitality_.protection = protection; }

    Rank GetRank() const { return rank_; }
    Side GetSide() const { return rank_ == Rank::Hero ? Side::Friendly : Side::Enemy; }
    eMonsterType Type() const { return type_; }
    int Place() const { return place_; }
    bool CanFight() const;  // Returns true if it is shown, alive and arrived.
    Activity Doing() const { return figure_.Doing(); }
    Vec3 Position() const { return motion_.Position(); }
    bool FacesRight() const { return figure_.FacesRight(); }
    float WalkingSpeed() const;  // Units a second.
    const FighterStats& Stats() const { return stats_; }
    const BigInt& Health() const { return vitality_.Health(); }
    float HealthLeft() const { return vitality_.Left(); }  // 0 to 1.
    int ShieldCount() const { return vitality_.shields.Count(); }
    const CrowdControl& Crowd() const { return vitality_.crowd; }
    SkeletonView& Skeleton() const { return figure_.Skeleton(); }

protected:
    // Returns false if it neither walks nor attacks in this frame.
    virtual bool Act(float dt, float realDt) = 0;
    virtual void Search() = 0;  // Finds its target, and walks there or attacks it.
    virtual void Attack();      // Does nothing unless the next attack is ready.
    virtual void LandBlow() = 0;
    virtual void Rebuild() = 0;
    virtual void Struck() = 0;  // Called after each hit, even if it had no effect.
    virtual void Fall() { Die(); }
    virtual void Died() = 0;
    // Changes the attack of a hit before its defense counts.
    virtual BigInt AttackAfterBonuses(const BigInt& attack) const { return attack; }
    virtual void Flinch();
    // Returns the distance from its destination at which it attacks.
    virtual float Reach() const { return range_; }

    void Appear(Vec2 position, bool facesRight, float seconds);  // Begins a new life.
    void SetPresence(bool dead, bool warping);
    void SetStats(FighterStats stats);
    void Aim(Vec3 destination);
    void KnockBack(float force);
    bool Awake() const;   // Returns true if it can fight and doesn't sleep.
    bool Acting() const;  // Returns true if it is awake and the battle isn't paused.
    bool Dead() const { return dead_; }

    Combat* combat_ = nullptr;
    Figure figure_;
    Motion motion_;
    Vitality vitality_;
    FighterStatus status_;
    Buffs buffs_;
    eMonsterType type_ = eMonsterType::SmallMonster;

    Vec3 goal_;              // The point to which it walks.
    float distance_ = 0;     // The distance to its destination after the last step.
    float range_ = 0;        // Units.
    float restSeconds_ = 0;  // Seconds between two attacks.
    bool ready_ = false;
    bool alert_ = false;  // It attacks as soon as a step brings it within range.
    bool fleeing_ = false;
    float swerve_ = 0;  // Units to the left for each unit ahead.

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
    bool warping_ = false;  // Entering or leaving.
    bool slowShown_ = false;
    float rested_ = 0, sinceSearch_ = 0;
    Timer entering_, lying_;
};
