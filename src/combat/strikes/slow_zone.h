#pragma once

#include "engine/scene/object.h"

struct Combat;

class Particles;

// A place that slows the hero as long as he stands there, and splashes around his feet.
class SlowZone : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { CancelDelay(repeating_); }

    void Set(Combat& combat, float seconds, float part);  // of each slow; it is renewed twice a second

private:
    void Slow();

    Combat* combat_ = nullptr;
    Particles* splash_ = nullptr;
    Vec2 size_{4, 3};
    float seconds_ = 0, part_ = 0;
    int repeating_ = 0;
};
