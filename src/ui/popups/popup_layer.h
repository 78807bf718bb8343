#pragma once

#include <vector>

#include "engine/scene/component.h"

// The canvas of the popups: drawn exactly while one of those below it is open. Toasts count too.
class PopupLayer : public Component {
public:
    void Opened(const Component* popup);
    void Closed(const Component* popup);
    bool AnyOpen() const { return !open_.empty(); }
    void SetVisible(bool visible);  // hides it while its popups stay open

    void Created() override { Refresh(); }

private:
    void Refresh();
    std::vector<const Component*> open_;
    bool visible_ = true;
};
