#pragma once

#include "engine/scene/component.h"

// Makes its object, such as a name above a figure, readable if its parent is mirrored when the object is
// shown. Not used by the game today.
class Unmirrored : public Component {
public:
    void Shown() override;
};
