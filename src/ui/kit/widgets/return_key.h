#pragma once

#include "engine/scene/component.h"

// Lets the Return key press the button on the same object, as long as a click would reach it: in the topmost
// popup. Not before the player has seen it for a moment, so that a second stroke can't answer a new question.
class ReturnKey : public Component {
public:
    void Shown() override { seen_ = 0; }
    void Frame() override;

private:
    float seen_ = 0;  // for how many real seconds
    bool typing_ = false;
};
