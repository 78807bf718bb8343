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

// Lets the player choose a count by the buttons Min, −, + and Max, and by a slider if its template has one.
class CountPicker : public Component {
public:
    std::function<void()> onChange;  // Called when the player changes the count.

    void Show(CountRange range);
    int Count() const { return count_; }

    void Bind(Binder& bind) override;

private:
    void Change(int count);
    void ChangeByButton(int count);  // Plays no sound if the count stays the same.

    Slider* slider_ = nullptr;  // Null if there is none.
    Label* label_ = nullptr;
    Button *leastButton_ = nullptr, *fewerButton_ = nullptr, *moreButton_ = nullptr, *mostButton_ = nullptr;
    CountRange range_;
    int count_ = 1;
};
