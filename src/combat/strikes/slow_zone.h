#pragma once

#include "engine/scene/object.h"

struct Combat;

// A place that slows the hero as long as it stands there.
class SlowZone : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { CancelDelay(repeating_); }

    void Set(Combat& combat, float seconds, float part);  // of each slow; it is renewed twice a second

private:
    Combat* combat_ = nullptr;
    Vec2 size_{4, 3};
    float seconds_ = 0, part_ = 0;
    int repeating_ = 0;
};
