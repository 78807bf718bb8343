#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/component.h"

class Button;
class Image;
class Label;

// Two arrows around the name of one of several. As many as it has dots go round; more stop at their ends.
class SetPicker : public Component {
public:
    std::function<std::string(int n)> nameOf;  // without it: the text of set.name with the number from 1 on
    std::function<void(int n)> onPick;         // by an arrow
    std::function<bool(int n)> mayPick;

    void Show(int count, int picked);
    int Picked() const { return picked_; }

    void Bind(Binder& bind) override;

private:
    bool GoesRound() const { return count_ <= int(dots_.size()); }
    void Step(int by);

    Button *previous_ = nullptr, *next_ = nullptr;
    Label* name_ = nullptr;
    std::vector<Image*> dots_;
    std::string nameKey_;
    int count_ = 0, picked_ = 0;
};
