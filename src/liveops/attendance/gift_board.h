#pragma once

#include "engine/scene/component.h"

class DayBoard;
class GameScreen;

// A board of daily gifts on a screen. The player claims today's gift by a tap on it.
class GiftBoard : public Component {
public:
    void Show(GameScreen& screen, int type);  // `type` is one of GiftBoards.

    void Bind(Binder& bind) override;

private:
    void Claim(int day);

    GameScreen* screen_ = nullptr;
    int type_ = 0;
    DayBoard* dayBoard_ = nullptr;
};
