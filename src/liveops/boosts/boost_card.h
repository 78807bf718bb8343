#pragma once

#include <functional>

#include "engine/scene/component.h"

class CostButton;
class Gauge;
class Image;
class Label;
class NowNext;

// One boost: its level, its effect now and at the next level, and its remaining time.
class BoostCard : public Component {
public:
    std::function<void()> onRaise, onWatch;

    void Show(int boost);

    void Bind(Binder& bind) override;

private:
    void ShowLevel(int boost);
    void ShowTime(int boost);

    Image *ground_ = nullptr, *picture_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *effect_ = nullptr, *time_ = nullptr;
    NowNext* values_ = nullptr;
    Gauge* gauge_ = nullptr;
    CostButton *raise_ = nullptr, *watch_ = nullptr;
    Object *rays_ = nullptr, *clock_ = nullptr, *left_ = nullptr, *forever_ = nullptr;
};
