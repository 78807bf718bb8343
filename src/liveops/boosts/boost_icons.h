#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "ui/kit/game_listener.h"

// The boosts on the main layer. Those that run show their remaining time as a ring and a number, or that they
// run forever. The others show that they need an advertisement.
class BoostIcons : public Component, public GameListener {
public:
    void Bind(Binder& bind) override;
    void Prepare() override { Draw(); }
    void EverySecond() override { Draw(); }

private:
    void Draw();

    std::vector<Object*> icons_;
};
