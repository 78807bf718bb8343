#pragma once

#include "engine/scene/component.h"

class Label;

// Shows the notices of the chat in turn, each for some seconds. When the chat opens again, it continues with
// the next notice.
class ChatNotices : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override { Restart(); }
    void Hidden() override { ++noticeIndex_; }
    void Restart();  // Call it when the notices or the language have changed.

private:
    Routine Rotate();

    Label* text_ = nullptr;
    size_t noticeIndex_ = 0;
    Routine rotation_;
};
