#pragma once

#include "combat/fighter.h"
#include "data/records/effects.h"

// An enemy: it goes for the hero, or away from it, and fades when it has died.
class Monster : public Fighter {
public:
    Monster() { isMon = true; }
    void Bind(Binder& bind) override;

    void SetStatus(const CreatureStatus& status, bool bhpcurkeep, bool isrunaway, int igroup) override;
    using Fighter::Summon;
    void GetDamage(const Hit& hit) override;

    // What the battle adds to it; RecalcStat lets it count at once.
    void SetBuffStat(eEffectType type, int ivalue);
    void RecalcStat(eEffectType type);
    void ResetBuff() { buffStats.initStat(); }

protected:
    void SearchTarget() override;
    void AttackDamage() override;
    void OnDie() override;
    void ShowFront() override;
    void StepDead(float dt) override;

private:
    void Aim();

    CreatureStatus base_;  // that it came with
    Particles *ptcHit2 = nullptr, *ptcHit3 = nullptr, *ptcDieEffect = nullptr;
    float dead_ = 0;  // seconds
};
