#pragma once

#include <string>

#include "ui/kit/effects/shown_briefly.h"

class Label;

// A speech bubble. It stands where it is put, or goes with the speaker: in the world by a TraceTarget beside
// it, on a screen by a TraceUi.
class TalkBox : public ShownBriefly {
public:
    void Write(std::string text);  // without showing it
    void Say(std::string text, float seconds);
    void Say(Vec2 place, std::string text, float seconds);
    void Bind(Binder& bind) override;

private:
    Label* text_ = nullptr;
};
