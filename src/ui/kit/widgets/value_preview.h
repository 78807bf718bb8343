#pragma once

#include <string>

#include "engine/scene/component.h"

class Label;

// Shows a current value in white, an arrow, and in green the value after the next step. Either value may be
// empty, which also hides the arrow.
class ValuePreview : public Component {
public:
    void Set(std::string current, std::string next = {});
    void PlayLevelUp();  // Call this when the step was made.

    void Bind(Binder& bind) override;

private:
    Label *current_ = nullptr, *next_ = nullptr;
    Object* arrow_ = nullptr;
};
