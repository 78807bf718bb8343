#pragma once

#include "engine/scene/component.h"

// Keeps its object, such as a name above a figure, readable while the one that holds it is mirrored.
// Not used by the game today.
class Unmirrored : public Component {
public:
    void Shown() override;
};
