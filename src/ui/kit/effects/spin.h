#pragma once

#include "engine/scene/component.h"

// Rotates its object slowly, for example the rays behind a prize.
class Spin : public Component {
public:
    void Frame() override;
};
