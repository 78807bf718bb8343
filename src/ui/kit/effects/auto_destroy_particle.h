#pragma once

#include "engine/scene/component.h"

// Destroys an effect when it has played, or hides it until it is shown again.
class AutoDestroyParticle : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { CancelDelay(endDelay_); }

private:
    bool onlyHides_ = true;
    float extraSeconds_ = 0;  // Seconds between the effect's end and its removal.
    int endDelay_ = 0;        // The id for CancelDelay.
};
