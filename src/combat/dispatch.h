#pragma once

#include "combat/battlefield.h"
#include "combat/hit.h"
#include "data/records/effects.h"

struct Combat;

// Limits an effect to one fighter, or to those inside a box. Without arguments it matches all fighters.
class Reach {
public:
    Reach() = default;
    Reach(const Fighter* fighter) : kind_(One), one_(fighter) {}  // Null matches nobody.
    Reach(const Bounds& box, float hollow = 0) : kind_(Box), box_(box), hollow_(hollow) {}

private:
    friend class Targets;
    bool Contains(Vec3 position) const;

    enum { Everybody, One, Box } kind_ = Everybody;
    const Fighter* one_ = nullptr;
    Bounds box_;
    float hollow_ = 0;  // Radius around the center of the box in which nobody is matched.
};

// How a hit on monsters shakes the camera.
struct HitShake {
    float strength = 0;
    int vibrato = 0;
};

// The fighters of one side that match a filter and can fight, and everything that can be done to them. Rates
// are in millionths.
class Targets {
public:
    Targets(Combat& combat, Side side, const Reach& filter) : combat_(combat), side_(side), reach_(filter) {}

    Targets& AtMost(int count);          // The lowest slots come first.
    Targets& Once(SlotSet& alreadyHit);  // Skips the fighters in the set, and adds those that are hit.

    int Strike(const Hit& hit, HitShake shake = {}) const;  // Returns how many fighters were hit.
    void Burn(const Hit& hit, float seconds, float interval) const;
    void Slow(float seconds, float fraction) const;
    void Expose(float seconds, int rate) const;  // Raises the damage that they take.
    void Stun(float seconds) const;
    void Push(float force) const;
    void Pull(int rate, Vec3 center) const;  // Moves them closer; a full rate moves them to the center.

    void Heal(const BigInt& points) const;
    void HealShare(int rate) const;  // Heals a part of their maximum health.
    // Lasts until they die. Also applies to fighters who are still entering.
    void Buff(eEffectType type, int value) const;

private:
    template <class Act>
    int Each(const SlotSet& slots, const Act& action) const;
    bool Allowed(bool allowedOnEnemies) const { return allowedOnEnemies || side_ == Side::Friendly; }

    Combat& combat_;
    Side side_;
    Reach reach_;
    int most_ = Battlefield::Places;
    SlotSet* struck_ = nullptr;
};

// Selects fighters for hits, healing and crowd control: targets.Enemies(box).Slow(2, 0.3f).
class Dispatch {
public:
    explicit Dispatch(Combat& combat) : combat_(combat) {}

    Targets Of(Side side, const Reach& filter = {}) const { return {combat_, side, filter}; }
    Targets Against(Side side, const Reach& filter = {}) const { return Of(Other(side), filter); }
    Targets Friends(const Reach& filter = {}) const { return Of(Side::Friendly, filter); }
    Targets Enemies(const Reach& filter = {}) const { return Of(Side::Enemy, filter); }

private:
    Combat& combat_;
};
