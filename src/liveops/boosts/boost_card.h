/*
 * Declares a card that draws a boost from its index and leaves the action of its two buttons to
 * its owner.
 */
#pragma once

#include <functional>

#include "engine/scene/component.h"

class CostButton;
class Gauge;
class Image;
class Label;

// One boost: its level, its effect and its remaining time.
class BoostCard : public Component {
public:
    // Both must be set before the first tap, because calling an empty std::function throws.
    std::function<void()> onLevelUp, onWatchAd;

    void Show(int boost);

    void Bind(Binder& bind) override;

private:
    void ShowLevel(int boost);
    void ShowTime(int boost);

    Image *background_ = nullptr, *picture_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *effect_ = nullptr, *value_ = nullptr,
          *remainingTime_ = nullptr;
    Gauge* gauge_ = nullptr;
    CostButton *levelUp_ = nullptr, *watchAd_ = nullptr;
    Object *rays_ = nullptr, *clock_ = nullptr, *timeDisplay_ = nullptr, *forever_ = nullptr;
};
