#pragma once

#include "engine/scene/component.h"

class Label;

// The rules of the chat, one after the other in the same line. A single one stays.
class ChatNotices : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override { Restart(); }
    void Restart();  // they may be others than before

private:
    Routine Rotate();

    Label* text_ = nullptr;
    Routine rotating_;
};
