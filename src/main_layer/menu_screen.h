#pragma once

#include "ui/screens/game_screen.h"

// The menu: the buttons that don't fit on the main layer, and the choice of music.
class MenuScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    bool HasBadge() const override;  // Returns whether the gifts, the book or the profile have one.

private:
    void Opened(const ScreenArguments&) override;

    Object* frame_ = nullptr;
};
