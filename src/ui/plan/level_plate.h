#pragma once

#include "engine/scene/component.h"
#include "store/changes.h"

class Gauge;
class Label;

// The hero's level, and a bar with his progress towards the next one.
class LevelPlate : public Component {
public:
    void Bind(Binder& bind) override;
    void Shown() override;
    void Hidden() override { experienceListener_.Stop(); }

private:
    void Draw();

    Label* level_ = nullptr;
    Gauge* gauge_ = nullptr;
    ListenerGuard experienceListener_;
};
