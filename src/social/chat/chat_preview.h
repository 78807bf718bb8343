#pragma once

#include "engine/scene/component.h"

class Label;

// A line on the main layer that shows the newest message and opens the chat. Messages of the game itself,
// such as the one which says that the player is alone in the chat, disappear after a while.
class ChatPreview : public Component {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;

private:
    Object* line_ = nullptr;
    Label* text_ = nullptr;
    int drawnRevision_ = -1;  // WorldChat::Revision of the shown message.
    int hideDelay_ = 0;       // The delayed call that hides the line.
};
