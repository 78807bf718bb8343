#pragma once

#include <optional>

#include "combat/fighters/fighter.h"
#include "combat/fighters/tower_effects.h"

// How a monster enters the field.
struct MonsterEntry {
    BaseStats baseStats;
    eMonsterType type = eMonsterType::SmallMonster;
    Vec2 position;
    std::optional<bool> facesRight;  // Without a value it faces the hero.
    // A sleeping monster neither acts nor can be hurt.
    bool asleep = false;  // If true, it sleeps until Wake is called.
    float wakeDelay = 0;  // If above 0, it sleeps for this many seconds.
    Protection protection = Protection::None;
    std::span<const dTowerEfc> towerEffects;
};

// An enemy. It attacks the hero or flees from him, and fades when it has died.
class Monster : public Fighter {
public:
    void Bind(Binder& bind) override;
    void StepMotion(float dt) override;
    void Remove() override;  // May be called while it waits for its figure.

    // Tells it that its figure is still loading. If it enters meanwhile, it stays hidden until Wear is
    // called.
    void AwaitFigure() { awaitsFigure_ = true; }
    void Wear(const std::shared_ptr<const SkeletonData>& figure);
    // Puts a new monster into this slot. It keeps nothing of the last one except the figure.
    void Enter(const MonsterEntry& entry);
    void Wake();

    void AddSight(int rate);
    void SetFleeing(bool fleeing) { fleeing_ = fleeing; }
    void SetSlowingAttacks(float seconds, float fraction) { attackSlow_ = {seconds, fraction}; }

protected:
    bool PrepareFrame(float dt, float realDt) override;
    void FindTarget() override;
    void Attack() override;
    void DealAttackDamage() override;
    void UpdateStats() override;
    void OnHit() override;
    void OnDied() override;
    BigInt IncomingAttack(const BigInt& attack) const override;
    void PlayHitReaction() override;

private:
    void Arrive();
    void StepDrop(float dt);
    Vec3 GetDestination() const;

    Particles *bloodEffect_ = nullptr, *dieEffect_ = nullptr, *landingEffect_ = nullptr;
    bool awaitsFigure_ = false;
    std::shared_ptr<const SkeletonData> nextFigure_;  // For the next life: a body keeps its looks.
    bool enteredWithoutFigure_ = false;
    Timer sleepTimer_, landingTimer_;
    TowerEffects towerEffects_{*this};
    float deadSeconds_ = 0;
    struct {
        float seconds = 0, fraction = 0;
    } attackSlow_;
};
