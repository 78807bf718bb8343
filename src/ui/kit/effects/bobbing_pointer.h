#pragma once

#include "engine/scene/object.h"

// Carries an effect round the corners of a path for ever, also while game time stands.
class BobbingPointer : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override { Frame(); }
    void Frame() override;

private:
    Object* corners_ = nullptr;  // its children are the corners
    int corner_ = 0;             // where the present side begins
    float seconds_ = 1;          // of one round
    float passed_ = 0;           // of the present side
};
