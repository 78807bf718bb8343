#pragma once

#include <functional>

#include "engine/scene/component.h"

class Button;
class Label;

// A count that the player changes by the buttons Min, −, + and Max.
class CountPicker : public Component {
public:
    std::function<void(int count)> onChange;  // Called when the player changes the count.

    void Show(int min, int max, int count);
    int Count() const { return count_; }

    void Bind(Binder& bind) override;

private:
    void Change(int count);

    Label* label_ = nullptr;
    Button *minButton_ = nullptr, *lessButton_ = nullptr, *moreButton_ = nullptr, *maxButton_ = nullptr;
    int minCount_ = 1, maxCount_ = 1, count_ = 1;
};
