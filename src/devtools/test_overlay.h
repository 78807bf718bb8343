#pragma once

#include "engine/scene/component.h"
#include "ui/kit/game_listener.h"

class Label;

// Statistics for developers, shown over the battle: the frame rate, the time in battles, and the damage per
// second of the hero's basic attacks. A button opens the table of the damage meter. The meter also runs while
// the overlay is hidden.
class TestOverlay : public Component, public GameListener {
public:
    void Bind(Binder& bind) override;
    void Frame() override;
    void EverySecond() override;

private:
    void DrawTable();

    Label *frameRate_ = nullptr, *time_ = nullptr, *attackDamage_ = nullptr, *meterTime_ = nullptr;
    Object *table_ = nullptr, *rows_ = nullptr;
    int battleSeconds_ = 0;  // Seconds of all battles, without pauses.
};
