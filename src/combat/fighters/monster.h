#pragma once

#include <optional>

#include "combat/fighters/fighter.h"
#include "combat/fighters/tower_effects.h"

// How a monster enters the field.
struct MonsterEntry {
    FighterStatus status;
    eMonsterType type = eMonsterType::SmallMonster;
    Vec2 at;
    std::optional<bool> facesRight;  // Without a value it faces the hero.
    bool asleep = false;             // A sleeping monster neither acts nor can be hurt.
    float wakesAfter = 0;            // Seconds until it wakes by itself; 0: it doesn't sleep.
    Protection protection = Protection::None;
    std::span<const dTowerEfc> effects;
};

// An enemy. It attacks the hero or flees from him, and fades when it has died.
class Monster : public Fighter {
public:
    void Bind(Binder& bind) override;
    void StepMotion(float dt) override;
    void Remove() override;  // May be called while it waits for its figure.

    // If it enters before Wear is called, it appears only then.
    void AwaitFigure() { awaitsFigure_ = true; }
    void Wear(const std::shared_ptr<const SkeletonData>& figure);
    // Puts a new monster into this slot, without anything of the last one and with the effects of the night.
    void Enter(const MonsterEntry& entry);
    void Wake();

    void BuffSight(int rate);
    void SetFleeing(bool fleeing) { fleeing_ = fleeing; }
    void SetBlowSlow(float seconds, float fraction) { blowSlow_ = {seconds, fraction}; }

protected:
    bool Act(float dt, float realDt) override;
    void Search() override;
    void Attack() override;
    void LandBlow() override;
    void Rebuild() override;
    void Struck() override;
    void Died() override;
    BigInt AttackAfterBonuses(const BigInt& attack) const override;
    void Flinch() override;

private:
    void Arrive();
    void Drop(float dt);
    Vec3 Goal() const;
    float Swerve() const;

    Particles *bloodEffect_ = nullptr, *dieEffect_ = nullptr, *landingEffect_ = nullptr;
    bool awaitsFigure_ = false;
    bool due_ = false;
    Timer sleep_, landing_;
    TowerEffects effects_{*this};
    float deadSeconds_ = 0;
    struct {
        float seconds = 0, part = 0;
    } blowSlow_;
};
