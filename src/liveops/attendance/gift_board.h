#pragma once

#include "engine/scene/component.h"

class CostButton;
class DayBoard;
class GameScreen;

// One of the boards of daily gifts on a screen. A tap on today's gift and on the button do the same.
class GiftBoard : public Component {
public:
    void Show(GameScreen& screen, int type);  // one of GiftBoards

    void Bind(Binder& bind) override;

private:
    void Claim();

    GameScreen* screen_ = nullptr;
    int type_ = 0;
    DayBoard* board_ = nullptr;
    CostButton* claim_ = nullptr;
};
