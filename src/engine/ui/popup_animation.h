#pragma once

#include "engine/scene/component.h"
#include "engine/scene/tween.h"

// Lets its object appear with a small bounce, also while game time is stopped.
class PopupAnimation : public Component {
public:
    void Shown() override;
    void Hidden() override;

private:
    Tween tween_;
};
