#pragma once

#include "engine/scene/component.h"

class Shine;

// A light that runs over a picture or a row every few seconds: <shine name="shine" use="RunningShine"/> as
// its last child. All of them run together.
class RunningShine : public Component {
public:
    void Bind(Binder& bind) override;
    void Frame() override;

private:
    Shine* shine_ = nullptr;
};
