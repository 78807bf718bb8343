#pragma once

#include "engine/scene/component.h"

// Takes away an effect that has played, or only hides it for the next time.
class AutoDestroyParticle : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { CancelDelay(ending_); }

private:
    bool onlyHides_ = true;
    float lingers_ = 0;
    int ending_ = 0;
};
