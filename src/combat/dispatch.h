#pragma once

#include "combat/battlefield.h"
#include "combat/hit.h"
#include "data/records/effects.h"

struct Combat;

// The fighters of a side that something reaches: all of them, one, or those in a box.
class Reach {
public:
    Reach() = default;
    Reach(const Fighter* one) : kind_(One), one_(one) {}  // null: nobody
    Reach(const Bounds& box, float hollow = 0) : kind_(Box), box_(box), hollow_(hollow) {}

private:
    friend class Targets;
    bool Contains(Vec3 position) const;

    enum { Everybody, One, Box } kind_ = Everybody;
    const Fighter* one_ = nullptr;
    Bounds box_;
    float hollow_ = 0;  // so far around the box's middle nobody is reached
};

// How a hit on monsters shakes the camera.
struct HitShake {
    float strength = 0;
    int vibrato = 0;
};

// The fighters of one side that are within reach and can fight, and what can be done to them. Rates are
// millionths.
class Targets {
public:
    Targets(Combat& combat, Side side, const Reach& reach) : combat_(combat), side_(side), reach_(reach) {}

    Targets& AtMost(int count);      // the lowest places first
    Targets& Once(SlotSet& struck);  // skips those in the set, and adds those that are struck

    int Strike(const Hit& hit, HitShake shake = {}) const;  // how many it struck
    void Burn(const Hit& hit, float seconds, float interval) const;
    void Slow(float seconds, float part) const;
    void Expose(float seconds, int rate) const;  // raises the damage that they take by this rate
    void Stun(float seconds) const;
    void Push(float force) const;
    void Pull(int rate, Vec3 to) const;  // this part of the way

    void Heal(const BigInt& points) const;
    void HealShare(int rate) const;                // of their whole health
    void Buff(eEffectType type, int value) const;  // until they die; also those that are just entering

private:
    template <class Act>
    int Each(const SlotSet& among, const Act& act) const;
    bool Allowed(bool onEnemies) const { return onEnemies || side_ == Side::Friendly; }

    Combat& combat_;
    Side side_;
    Reach reach_;
    int most_ = Battlefield::Places;
    SlotSet* struck_ = nullptr;
};

// Takes hits, heals and crowd control from one fighter to others: dispatch.Enemies(box).Slow(2, 0.3f).
class Dispatch {
public:
    explicit Dispatch(Combat& combat) : combat_(combat) {}

    Targets Of(Side side, const Reach& reach = {}) const { return {combat_, side, reach}; }
    Targets Against(Side side, const Reach& reach = {}) const { return Of(Other(side), reach); }
    Targets Friends(const Reach& reach = {}) const { return Of(Side::Friendly, reach); }
    Targets Enemies(const Reach& reach = {}) const { return Of(Side::Enemy, reach); }

private:
    Combat& combat_;
};
