#pragma once

#include "engine/scene/component.h"

// Keeps its object, such as a name above a figure, readable while its parent is mirrored. Not used by the
// game today.
class Unmirrored : public Component {
public:
    void Shown() override;
};
