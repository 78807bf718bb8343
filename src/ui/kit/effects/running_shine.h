#pragma once

#include "engine/scene/component.h"

class Shine;

// Runs a light over a picture or a row every few seconds: <shine name="shine" use="RunningShine"/> as its
// last child. All these lights run at the same time.
class RunningShine : public Component {
public:
    void Bind(Binder& bind) override;
    void Frame() override;

private:
    Shine* shine_ = nullptr;
};
