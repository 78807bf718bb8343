#pragma once

#include <optional>

#include "combat/fighters/fighter.h"
#include "combat/fighters/tower_effects.h"

// How a monster comes onto the field.
struct MonsterEntry {
    FighterStatus status;
    eMonsterType type = eMonsterType::SmallMonster;
    Vec2 at;
    std::optional<bool> facesRight;  // else it looks at the hero
    bool asleep = false;             // until it is woken it neither acts nor can be hurt
    float wakesAfter = 0;            // seconds after which it wakes
    Protection protection = Protection::None;
    std::span<const dTowerEfc> effects;
};

// An enemy: it goes for the hero, or away from it, and fades when it has died.
class Monster : public Fighter {
public:
    void Bind(Binder& bind) override;
    void StepMotion(float dt) override;
    void Remove() override;  // also one that still waits for its figure

    void AwaitFigure() { awaitsFigure_ = true; }  // one that enters meanwhile appears with it
    void Wear(const std::shared_ptr<const SkeletonData>& figure);
    // Brings a new monster into this place, without anything of the last one and with what a night gives to
    // all monsters.
    void Enter(const MonsterEntry& entry);
    void Wake();

    void BuffSight(int rate);
    void SetFleeing(bool fleeing) { fleeing_ = fleeing; }
    void SetBlowSlow(float seconds, float part) { blowSlow_ = {seconds, part}; }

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
    bool due_ = false;  // it has entered while it waited
    Timer sleep_, landing_;
    TowerEffects effects_{*this};
    float deadSeconds_ = 0;
    struct {
        float seconds = 0, part = 0;
    } blowSlow_;
};
