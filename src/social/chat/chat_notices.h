#pragma once

#include "engine/scene/component.h"

class Label;

// The rules of the chat, one after the other in the same line. A single one stays, and who comes back reads
// the next one.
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
