#pragma once

#include <vector>

#include "engine/scene/object.h"

// Places its object's active children one after the other, from the upper left corner on. The result can be
// read in the same frame. A child that is stretched between its anchors keeps its position on that axis.
class LayoutGroup : public Component {
public:
    enum class Kind { Vertical, Horizontal, Grid };
    enum class Align { Start, Center, End };

    Kind kind = Kind::Vertical;
    Vec2 spacing;
    float left = 0, right = 0, top = 0, bottom = 0;  // Padding.
    Align align = Align::Start;                      // Of all children together, along the axis.
    Align cross = Align::Center;                     // Of each child, across the axis.
    bool expand = false;                             // Children share the free space.
    bool fitOwn = false;  // Gives the group the size that its children need, unless it is stretched.
    Vec2 cell{100, 100};  // Size of every child of a grid.
    int columns = 0;      // Of a grid; 0: as many as fit.

    void Arrange();  // Called by itself before drawing, if something has changed.
    void Shown() override { Arrange(); }
    void LateFrame() override { Settle(); }

private:
    void Settle();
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
    size_t arranged_ = 0;
};
