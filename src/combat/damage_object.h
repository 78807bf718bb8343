#pragma once

#include "combat/combat_dispatch.h"
#include "engine/scene/object.h"

class Particles;

// Strikes everybody of the other side who stands in its box, once, and goes 2 s after it came.
class DamageObject : public Component {
public:
    void ObjectInit(Combat& combat) { combat_ = &combat; }
    // Comes up at a place; one that is still there is used again.
    void StartEffect(Vec3 at, const Hit& hit, bool bfriendly, float stun = 0);
    void Play(Vec3 at);  // without a strike
    Bounds Range() const;

    void Bind(Binder& bind) override;
    void Shown() override;

private:
    Combat* combat_ = nullptr;
    Particles* ptcEffect = nullptr;
    Vec2 range_{4, 3};
};

// A place that slows the hero as long as it stands there.
class DebuffZone : public Component {
public:
    void SetStatus(Combat& combat, float ftime, float fpower, float finc);
    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { CancelDelay(repeating_); }

private:
    void sendDebuff();

    Combat* combat_ = nullptr;
    Vec2 range_{4, 3};
    float fdebuffTime = 0, fdebuffPower = 0;
    int repeating_ = 0;
};
