#pragma once

#include <string>

#include "engine/scene/component.h"

class Button;

// A button of the main screen that opens another one. It shows itself once that screen has registered, with
// the screen's red dot and lock.
class ScreenButton : public Component {
public:
    void Bind(Binder& bind) override;
    void Refresh();
    void Show(bool wanted);  // the layout may leave it out
    bool Badge() const { return badge_; }
    void Open();

private:
    std::string screen_;  // its manager's name
    bool wanted_ = true, badge_ = false;
};
