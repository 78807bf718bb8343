#pragma once

#include "engine/scene/component.h"

class Label;

// A line on the main layer that shows the newest message and opens the chat.
class ChatPreview : public Component {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;

private:
    Object* line_ = nullptr;
    Label* text_ = nullptr;
    int drawnRevision_ = -1;  // WorldChat::Revision of the shown message.
};
