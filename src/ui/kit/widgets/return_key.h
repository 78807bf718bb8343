#pragma once

#include "engine/scene/component.h"

// Lets the Return key press the button on the same object if a click would reach it, as in the topmost popup.
// The button must have been visible for a moment, so that a second stroke can't answer a new question.
class ReturnKey : public Component {
public:
    void Shown() override { visibleSeconds_ = 0; }
    void Frame() override;

private:
    float visibleSeconds_ = 0;  // Real time.
    bool wasTyping_ = false;
};
