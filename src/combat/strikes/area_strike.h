#pragma once

#include "combat/hit.h"
#include "combat/rank.h"
#include "engine/scene/object.h"

struct Combat;
class Particles;

// The picture of a strike from the sky, which disappears after 2 seconds. ApplyHit hits the enemies of `side`
// in its box.
class AreaStrike : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;

    void Show(const Combat& combat, Vec3 position);  // If it is still visible, its effect restarts.
    void ApplyHit(Combat& combat, const Hit& hit, Side side, float stunSeconds) const;

private:
    Particles* effect_ = nullptr;
    Vec2 size_{4, 3};
};
