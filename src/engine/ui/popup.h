#pragma once

#include "engine/scene/component.h"
#include "engine/scene/tween.h"

// Opens with a small jump, also while game time stands.
class Popup : public Component {
public:
    void Shown() override;
    void Hidden() override;

private:
    Tween opening_;
};
