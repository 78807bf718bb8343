#pragma once

#include "engine/scene/object.h"

struct Combat;
class Particles;

// Slows the hero while he stands in it, and splashes around his feet.
class SlowZone : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { CancelDelay(repeatId_); }

    // Each slow takes `fraction` of the hero's walking speed for `seconds`. It is renewed twice a second.
    void Configure(Combat& combat, float seconds, float fraction);

private:
    void SlowHero();

    Combat* combat_ = nullptr;
    Particles* splash_ = nullptr;
    Vec2 size_{4, 3};
    float seconds_ = 0, fraction_ = 0;
    int repeatId_ = 0;
};
