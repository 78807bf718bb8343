#pragma once

#include <functional>

#include "engine/scene/component.h"

class Button;
class Label;
class Slider;

// How many the player may choose. The first is offered.
struct CountRange {
    int least = 1, most = 1, first = 1;
};

// A count that the player chooses with a slider and four buttons. Minus and plus repeat while they are held.
class CountRow : public Component {
public:
    void Bind(Binder& bind) override;

    std::function<void()> onChange;
    void Offer(CountRange range);
    int Count() const { return count_; }

private:
    void Step(int count);  // silent where it changes nothing
    void Set(int count);

    Slider* slider_ = nullptr;
    Label* label_ = nullptr;
    Button *least_ = nullptr, *fewer_ = nullptr, *more_ = nullptr, *most_ = nullptr;
    CountRange range_;
    int count_ = 1;
};
