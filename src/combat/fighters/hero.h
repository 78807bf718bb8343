#pragma once

#include "combat/companions/companions.h"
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

    static constexpr float MaxAttackSpeed = 2;  // A passive skill can remove this limit.

    static constexpr bool KeepHealth = true;
    // Also fills the hero's health up, unless the second argument is KeepHealth.
    void SetStatus(const BaseStats& baseStats, bool keepHealth = false);
    // Replaces the last bonuses to these kinds of attack. They are in millionths.
    void SetAttackBonus(int skill, int basicAttack, int summonedFighters);
    void SetNightBonus(eEffectType type, int value);  // Replaces the last value of this type.
    void ClearNightBonuses();

    void Enter(Vec2 position, bool facesRight = true);
    void Leave();
    void Cheer();                // Celebrates a won battle.
    void Steer(Vec2 direction);  // Moves the hero for one frame.
    void Heal(const BigInt& points) override;
    void AddShield(float seconds, int rate) override;

    // For active skills.
    void Rush(float distance);                      // Runs towards its target.
    void BounceOffOpponent();                       // In a duel, ends the rush with a knock-back.
    int SkillsUsed() const { return skillsUsed_; }  // Casts since the hero entered the field.

    // For passive skills.
    // Sets the extra damage of the next basic attack, as a rate of its damage. `isRevenge` only changes its
    // looks: the hero has earned the extra damage by hits that he took.
    void SetNextAttackExtra(int rate, bool isRevenge = false);
    // Hits with thunder or a laser after `delay` seconds. `rate` is in millionths of the basic attack or of
    // the last skill's damage. `awakening` is the awakening level of the passive skill that causes it.
    Routine LaunchStrike(ePassiveEffect effect, int rate, int awakening = 1, float delay = 0);

    // Returns the rate of the next basic attack's extra damage. Until that attack, hits by skills deal it,
    // too, except those of their shots, bombs and summoned fighters. Basic attacks of the opponent in a duel
    // neither deal it nor end it.
    int NextAttackExtraRate() const { return nextAttackExtraRate_; }

    PassiveSlots passives;
    HeroEffects effects;
    Companions companions;
    SkillQueue skillQueue;
    Holds frozen;  // While it is held, the hero neither walks nor attacks by himself.

protected:
    bool PrepareFrame(float dt, float realDt) override;
    void FindTarget() override;
    void Attack() override;
    void DealAttackDamage() override;
    void UpdateStats() override;
    void OnHit() override;
    void PlayHitReaction() override;
    void OnHealthEmpty() override;
    void OnDied() override;

private:
    void StandOnGuard();
    void UseNextSkill();
    void HitAroundTarget(const Hit& hit);
    BigInt LastSkillDamage() const;

    AttackBonus attackBonus_;
    Buffs nightBuffs_;  // Buffs by the cards of a Horde Night.
    Fighter* target_ = nullptr;
    Timer rushTimer_, hitReactionCooldown_;
    int nextAttackExtraRate_ = 0;
    int skillsUsed_ = 0;
    int lastSkillId_ = 0;
    int guardClip_ = -1;

    // Values that the scene may set.
    float enterSeconds_ = 1.1f;
    bool usesAllTappedSkills_ = false;  // Uses all skills that were tapped, not only the last one.
    // Box around the target in which a basic attack hits; {0, 0}: only the target.
    Vec2 attackBoxSize_{3, 2};
    Vec2 attackShake_{0.2f, 0.3f};  // Seconds and strength of the camera's shake.
    int attackVibrato_ = 0;         // The camera's swings a second.
};
