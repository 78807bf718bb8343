#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "ui/kit/play_listener.h"

// The boosts on the main layer: a ring and the time of those that run, and a film for the others.
class BoostSigns : public Component, public PlayListener {
public:
    void Bind(Binder& bind) override;
    void Prepare() override { Draw(); }
    void EverySecond() override { Draw(); }

private:
    void Draw();

    std::vector<Object*> signs_;
};
