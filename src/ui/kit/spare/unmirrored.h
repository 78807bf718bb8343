#pragma once

#include "engine/scene/component.h"

// Keeps its object, such as a name above a figure, readable while the one that holds it is mirrored.
class Unmirrored : public Component {
public:
    void Shown() override;
};
