#pragma once

#include "combat/hit.h"
#include "combat/rank.h"
#include "combat/slot_set.h"
#include "engine/scene/object.h"

struct Combat;

// A beam that flies straight and hits each enemy in its way, but only once.
class Laser : public Component {
public:
    void Bind(Binder& bind) override;
    void PhysicsStep() override;

    void Shoot(Combat& combat, Vec2 from, Vec2 direction, const Hit& hit, Side side);

private:
    Object* beam_ = nullptr;  // The picture is at chest height.
    Vec2 size_{2, 2};         // The box at its tip hits fighters.

    Combat* combat_ = nullptr;
    Vec2 direction_;
    float flightDistance_ = 0;
    Hit hit_;
    Side side_ = Side::Friendly;
    SlotSet alreadyHit_;
};
