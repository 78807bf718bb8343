#pragma once

#include "engine/scene/component.h"

class CostButton;
class DayBoard;
class GameScreen;

// A board of daily gifts on a screen. The player claims today's gift by a tap on it or on the button.
class GiftBoard : public Component {
public:
    void Show(GameScreen& screen, int type);  // `type` is one of GiftBoards.

    void Bind(Binder& bind) override;

private:
    void Claim();

    GameScreen* screen_ = nullptr;
    int type_ = 0;
    DayBoard* dayBoard_ = nullptr;
    CostButton* claim_ = nullptr;
};
