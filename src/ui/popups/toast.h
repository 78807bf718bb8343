#pragma once

#include "ui/popups/game_popup.h"

// A short message that fades away by itself, also while game time stands. A new one takes the place of the
// one that is shown.
class Toast : public GamePopup {
public:
    void Bind(Binder& bind) override;
    void Open(std::string message, float seconds);
};
