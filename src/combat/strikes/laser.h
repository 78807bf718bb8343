#pragma once

#include "combat/hit.h"
#include "combat/rank.h"
#include "combat/slot_set.h"
#include "engine/scene/object.h"

struct Combat;

// A ray that flies straight through everybody of the other side, and strikes each of them once.
class Laser : public Component {
public:
    void Bind(Binder& bind) override;
    void PhysicsStep() override;

    void Shoot(Combat& combat, Vec2 from, Vec2 direction, const Hit& hit, Side side);

private:
    Object* beam_ = nullptr;  // the picture, at the height of a chest
    Vec2 size_{2, 2};         // of the box at its tip

    Combat* combat_ = nullptr;
    Vec2 direction_;
    float flown_ = 0;
    Hit hit_;
    Side side_ = Side::Friendly;
    SlotSet struck_;
};
