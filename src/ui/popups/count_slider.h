#pragma once

#include <functional>

#include "engine/scene/component.h"

class Button;
class Label;
class Slider;

// The counts that the player can choose, and the one that is shown first.
struct CountRange {
    int min = 1, max = 1, initial = 1;
};

// Lets the player choose a count by a slider and four buttons. Minus and plus repeat while they are held.
class CountSlider : public Component {
public:
    void Bind(Binder& bind) override;

    std::function<void()> onChange;  // Called by SetRange, too.
    void SetRange(CountRange range);
    int Count() const { return count_; }

private:
    void ChangeByButton(int count);  // Plays no sound if the count stays the same.
    void Set(int count);

    Slider* slider_ = nullptr;
    Label* label_ = nullptr;
    Button *minButton_ = nullptr, *fewerButton_ = nullptr, *moreButton_ = nullptr, *maxButton_ = nullptr;
    CountRange range_;
    int count_ = 1;
};
