#pragma once

#include <string>

#include "ui/kit/effects/timed_visibility.h"

class Image;
class Label;

// A speech bubble that follows its speaker. A component on the same object moves it: in the battle a
// TraceTarget, on a screen a TraceUi.
class TalkBox : public TimedVisibility {
public:
    void Say(std::string text, float seconds);
    void SetSide(bool left);  // Puts the bubble to this side of its tail.
    void Bind(Binder& bind) override;

private:
    Image* picture_ = nullptr;
    Label* text_ = nullptr;
};
