#pragma once

#include "combat/companions/retinue.h"
#include "combat/fighters/fighter.h"
#include "combat/fighters/hero_effects.h"
#include "combat/fighters/skill_queue.h"
#include "combat/passives/passive_slots.h"
#include "engine/base/hold.h"

// The player's hero, or the opponent in a duel. It hits several enemies with each basic attack, uses the
// skills that are ready, and triggers its passive skills.
class Hero : public Fighter {
public:
    void Bind(Binder& bind) override;
    void Join(Combat& combat, Side side);
    void StepMotion(float dt) override;

    void SetStatus(const FighterStatus& baseStats, bool keepHealth);
    // Replaces the last bonuses. They are in millionths.
    void SetAttackBonus(int skill, int basicAttack, int summon);
    void SetNightBonus(eEffectType type, int value);  // Replaces the last value of this type.
    void ClearNightBonuses();

    void Enter(Vec2 position, bool facesRight);
    void Leave();
    void Cheer();                // Celebrates a won battle.
    void Steer(Vec2 direction);  // Moves the hero for one frame.
    void Heal(const BigInt& points) override;
    void Shield(float seconds, int rate) override;

    // For active skills.
    void Rush(float distance);                      // Runs towards its target.
    void EndRush();                                 // Ends the rush with a knock-back.
    int SkillsUsed() const { return skillsUsed_; }  // Casts since the hero entered the field.

    // For passive skills.
    // Adds a second damage to the next basic attack.
    void AddToNextBlow(int rate, bool isRevenge = false);
    // Hits with thunder or a laser after `delay` seconds. `rate` is in millionths of the basic attack or of
    // the last skill's damage.
    Routine Unleash(ePassiveEffect effect, int rate, int awakening, float delay);

    int NextBlowExtra() const { return nextBlowExtra_; }  // Hits of its skills have it, too.

    PassiveSlots passives;
    HeroEffects effects;
    Retinue retinue;
    SkillQueue skillQueue;
    Holds held;  // While it is held, the hero does nothing.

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
    Buffs night_;  // Buffs by the cards of a night's run.
    Fighter* target_ = nullptr;
    Timer rush_, flinch_;
    int nextBlowExtra_ = 0;
    int skillsUsed_ = 0;
    int lastSkill_ = 0;

    // Values that the scene may set.
    float enterSeconds_ = 1.1f;
    bool eager_ = false;          // If false, it only uses the skill that was tapped last.
    Vec2 blowSize_{3, 2};         // Box around the target in which a basic attack hits; 0 0: only the target.
    Vec2 blowShake_{0.2f, 0.3f};  // Seconds and strength.
    int blowVibrato_ = 0;
    int guardClip_ = -1;
};
