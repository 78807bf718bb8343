#pragma once

#include "engine/scene/component.h"
#include "ui/kit/play_listener.h"

class Label;

// The developers' figures over the battle: how fast it is drawn, how long it has run, and what the hero's
// normal attacks deal. Its button opens the table of the damage meter, which it keeps going also while it is
// hidden.
class TestOverlay : public Component, public PlayListener {
public:
    void Bind(Binder& bind) override;
    void Frame() override;
    void EverySecond() override;

private:
    void DrawTable();

    Label *frames_ = nullptr, *time_ = nullptr, *blows_ = nullptr, *clock_ = nullptr;
    Object *table_ = nullptr, *rows_ = nullptr;
    int seconds_ = 0;  // that battles have run
};
