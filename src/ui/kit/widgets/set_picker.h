#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/component.h"

class Button;
class Image;
class Label;

// Selects one of several things, such as sets, pages or areas, by two arrows around its name. If there is a
// dot for each of them, the first one follows the last; otherwise the arrows stop at the ends.
class SetPicker : public Component {
public:
    // Returns the name to show. Without this function it is the text whose key is the attribute `set.name`,
    // with the number of the selected one.
    std::function<std::string(int index)> getName;
    std::function<void(int index)> onSelect;   // Called when an arrow has changed the selection.
    std::function<bool(int index)> canSelect;  // Returns false to keep the selection.

    void Show(int count, int selected);
    int Selected() const { return selected_; }

    void Bind(Binder& bind) override;

private:
    bool WrapsAround() const { return count_ <= int(dots_.size()); }
    void Step(int change);

    Button *previous_ = nullptr, *next_ = nullptr;
    Label* name_ = nullptr;
    std::vector<Image*> dots_;
    std::string nameKey_;
    int count_ = 0, selected_ = 0;
};
