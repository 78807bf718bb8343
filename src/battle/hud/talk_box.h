#pragma once

#include <string>

#include "ui/kit/effects/shown_briefly.h"

class Image;
class Label;

// A speech bubble that goes with its speaker: in the world by a TraceTarget beside it, on a screen by a
// TraceUi.
class TalkBox : public ShownBriefly {
public:
    void Write(std::string text);  // without showing it
    void Say(std::string text, float seconds);
    void Lean(bool left);  // to that side of its tail
    void Bind(Binder& bind) override;

private:
    Image* picture_ = nullptr;
    Label* text_ = nullptr;
};
