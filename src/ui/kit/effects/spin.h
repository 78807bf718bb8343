#pragma once

#include "engine/scene/component.h"

// Turns its object slowly round and round, as rays behind a prize do.
class Spin : public Component {
public:
    void Frame() override;
};
