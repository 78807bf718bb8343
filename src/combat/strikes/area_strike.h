#pragma once

#include "combat/hit.h"
#include "combat/rank.h"
#include "engine/scene/object.h"

struct Combat;
class Particles;

// Strikes each fighter of the other side in its box once, and disappears after 2 s.
class AreaStrike : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;

    void Show(const Combat& combat, Vec3 at);  // one that is still there is used again
    void Strike(Combat& combat, const Hit& hit, Side side, float stunSeconds) const;

private:
    Particles* effect_ = nullptr;
    Vec2 size_{4, 3};
};
