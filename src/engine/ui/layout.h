#pragma once

#include <vector>

#include "engine/scene/object.h"

// Places its object's active children one after the other, from the upper left corner on. The result can be
// read in the same frame. On an axis on which a child is stretched between anchors, its place is its own.
class LayoutGroup : public Component {
public:
    enum class Kind { Vertical, Horizontal, Grid };
    enum class Align { Start, Center, End };

    Kind kind = Kind::Vertical;
    Vec2 spacing;
    float left = 0, right = 0, top = 0, bottom = 0;  // padding
    Align align = Align::Start;                      // of the rows as a whole, along the axis
    Align cross = Align::Center;                     // across it
    bool expand = false;                             // children share the free space
    bool fitOwn = false;  // the group takes the size that its children need, where it isn't stretched
    Vec2 cell{100, 100};  // grid: the size that every child gets
    int columns = 0;      // grid; 0: as many as fit

    void Arrange();  // now; otherwise it happens before drawing, when something changed
    void Shown() override { Arrange(); }
    void LateFrame() override { Settle(); }

private:
    void Settle();  // arranges when something changed since the last time
    size_t Fingerprint() const;
    void ArrangeLine(const std::vector<Object*>& children);
    void ArrangeGrid(const std::vector<Object*>& children);
    void TakeSharesBack();
    // A child's length before and after it got its share of the free space.
    struct Expanded {
        Ref<Object> child;
        float own, given;
    };
    std::vector<Expanded> expanded_;
    size_t arranged_ = 0;  // fingerprint of what the last arrangement left
};
