#pragma once

#include "engine/scene/component.h"

class Label;

// Shows the rules of the chat one after the other in the same line. When the chat opens again, it goes on
// where it stopped.
class ChatNotices : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override { Restart(); }
    void Hidden() override { ++turn_; }
    void Restart();  // they may be others than before

private:
    Routine Rotate();

    Label* text_ = nullptr;
    size_t turn_ = 0;
    Routine rotating_;
};
