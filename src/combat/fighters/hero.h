#pragma once

#include "combat/companions/retinue.h"
#include "combat/fighters/fighter.h"
#include "combat/fighters/hero_effects.h"
#include "combat/fighters/skill_queue.h"
#include "combat/hold.h"
#include "combat/passives/passive_slots.h"

// The player's hero, or its opponent in a duel: strikes several enemies at a blow, uses the skills that are
// ready, and tells its passive ones what happens.
class Hero : public Fighter {
public:
    void Bind(Binder& bind) override;
    void Join(Combat& combat, Side side);
    void StepMotion(float dt) override;

    void SetStatus(const FighterStatus& status, bool keepHealth);
    void SetAttackBonus(int skill, int blow, int summon);  // millionths, in place of the last ones
    void SetNightBonus(eEffectType type, int value);       // in place of the last one of its type
    void ClearNightBonuses();

    void Enter(Vec2 at, bool facesRight);
    void Leave();
    void Cheer();                // over a won battle
    void Steer(Vec2 direction);  // a frame's step
    void Heal(const BigInt& points) override;
    void Shield(float seconds, int rate) override;

    // For active skills.
    void Rush(float length);                        // at its target
    void EndRush();                                 // it has run into its opponent, and bounces back
    int SkillsUsed() const { return skillsUsed_; }  // since the hero entered the field

    // For passive skills.
    void AddToNextBlow(int rate, bool inRevenge = false);  // a second part of its next normal attack
    // Strikes with thunder or a laser after `delay` seconds. `rate` is the share of the normal attack or of
    // the last skill's damage.
    Routine Unleash(ePassiveEffect effect, int rate, int awakening, float delay);

    int NextBlowExtra() const { return nextBlowExtra_; }  // the hits of its skills have it too

    PassiveSlots passives;
    HeroEffects effects;
    Retinue retinue;
    SkillQueue skillQueue;
    Holds held;  // the hero does nothing while one is held

protected:
    bool Act(float dt, float realDt) override;
    void Search() override;
    void Attack() override;
    void LandBlow() override;
    void Rebuild() override;
    void Struck() override;
    void Flinch() override;
    void Fall() override;
    void Died() override;
    float Reach() const override;

private:
    void StandBy();
    bool Flanks() const;
    Vec3 Flank() const;
    void UseNextSkill();
    void StrikeAround(const Hit& hit);
    BigInt LastSkillDamage() const;

    AttackBonus attackBonus_;
    Buffs night_;  // the buffs that were picked in a night's run
    Fighter* target_ = nullptr;
    Timer rush_, flinch_;
    int nextBlowExtra_ = 0;
    int skillsUsed_ = 0;
    int lastSkill_ = 0;

    // How it fights, unless its scene says otherwise.
    float enterSeconds_ = 1.1f;
    bool eager_ = false;   // it uses every skill that was tapped, not only the last one
    Vec2 blowSize_{3, 2};  // of the box around its target in which a blow strikes; 0 0: only its target
    Vec2 blowShake_{0.2f, 0.3f};  // of the camera: seconds and strength
    int blowVibrato_ = 0;
    int guardClip_ = -1;
};
