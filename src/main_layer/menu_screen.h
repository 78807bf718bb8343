#pragma once

#include "ui/screens/game_screen.h"

// Everything that has no button of its own on the main layer, and the choice of music.
class MenuScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    bool Badge() const override;  // of any screen in it

private:
    void Opened(const Opening&) override;

    Object* frame_ = nullptr;
};
