#pragma once

#include <functional>

#include "engine/scene/component.h"

class Button;
class Label;
class Slider;

// The counts that the player can choose, and the one that is shown first.
struct CountRange {
    int least = 1, most = 1, first = 1;
};

// Lets the player choose a count by a slider and four buttons. Minus and plus repeat while they are held.
class CountRow : public Component {
public:
    void Bind(Binder& bind) override;

    std::function<void()> onChange;
    void Offer(CountRange range);
    int Count() const { return count_; }

private:
    void Step(int count);  // Plays no sound if the count stays the same.
    void Set(int count);

    Slider* slider_ = nullptr;
    Label* label_ = nullptr;
    Button *least_ = nullptr, *fewer_ = nullptr, *more_ = nullptr, *most_ = nullptr;
    CountRange range_;
    int count_ = 1;
};
