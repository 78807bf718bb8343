#pragma once

#include "engine/scene/component.h"

class Label;

// The newest message of the chat, in a line on the main layer that opens the chat. What the service says goes
// after a while: a lone player needn't read for ever that he is alone.
class ChatPreview : public Component {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;

private:
    Object* line_ = nullptr;
    Label* text_ = nullptr;
    int drawn_ = -1;  // the chat's revision
    int hiding_ = 0;  // the delayed call
};
