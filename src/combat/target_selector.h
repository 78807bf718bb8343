#pragma once

#include "combat/battlefield.h"
#include "combat/hit.h"
#include "data/records/effects.h"

struct Combat;

// Limits an effect to one fighter, or to those inside a box. Without arguments it matches all fighters.
class TargetFilter {
public:
    TargetFilter() = default;
    TargetFilter(const Fighter* fighter) : kind_(One), fighter_(fighter) {}  // Null matches nobody.
    TargetFilter(const Bounds& box, float hollow = 0) : kind_(Box), box_(box), hollow_(hollow) {}

private:
    friend class Targets;
    bool Contains(Vec3 position) const;

    enum { Everybody, One, Box } kind_ = Everybody;
    const Fighter* fighter_ = nullptr;
    Bounds box_;
    float hollow_ = 0;  // Radius around the center of the box in which nobody is matched.
};

// How a hit on monsters shakes the camera.
struct HitShake {
    float strength = 0;
    int vibrato = 0;  // Swings a second.
};

// The fighters of one side that match a filter and can fight, and everything that can be done to them. Rates
// are in millionths.
class Targets {
public:
    Targets(Combat& combat, Side side, const TargetFilter& filter)
        : combat_(combat), side_(side), filter_(filter) {}

    Targets& Limit(int count);  // The lowest slots come first.
    // Skips the fighters in the set, and adds those that are hit.
    Targets& ExceptAlreadyHit(SlotSet& alreadyHit);

    // Returns how many fighters it reached. Sleeping ones count, but aren't hurt.
    int ApplyHit(const Hit& hit, HitShake shake = {}) const;
    void Burn(const Hit& hit, float seconds, float interval) const;
    void Slow(float seconds, float fraction) const;        // Takes this fraction of their walking speed.
    void AddVulnerability(float seconds, int rate) const;  // Raises the damage that they take.
    void Stun(float seconds) const;
    void Push(float force) const;            // Knocks them back by half the force, in units, but at most 10.
    void Pull(int rate, Vec3 center) const;  // Moves them closer; a full rate moves them to the center.

    void Heal(const BigInt& points) const;
    void HealByRate(int rate) const;  // Heals this rate of their maximum health.
    // Lasts until they leave the field. Also applies to fighters who are still entering.
    void AddBuff(eEffectType type, int value) const;

private:
    template <class Act>
    int ForEach(const SlotSet& slots, const Act& action) const;
    bool IsAllowed(bool allowedOnEnemies) const { return allowedOnEnemies || side_ == Side::Friendly; }

    Combat& combat_;
    Side side_;
    TargetFilter filter_;
    int maxCount_ = Battlefield::SlotCount;
    SlotSet* alreadyHit_ = nullptr;
};

// Selects fighters for hits, healing and crowd control: targets.Enemies(box).Slow(2, 0.3f). Friends()
// always selects the player's side and Enemies() the other one, even if a monster acts.
class TargetSelector {
public:
    explicit TargetSelector(Combat& combat) : combat_(combat) {}

    Targets OnSide(Side side, const TargetFilter& filter = {}) const { return {combat_, side, filter}; }
    Targets EnemiesOf(Side side, const TargetFilter& filter = {}) const {
        return OnSide(OtherSide(side), filter);
    }
    Targets Friends(const TargetFilter& filter = {}) const { return OnSide(Side::Friendly, filter); }
    Targets Enemies(const TargetFilter& filter = {}) const { return OnSide(Side::Enemy, filter); }

private:
    Combat& combat_;
};
