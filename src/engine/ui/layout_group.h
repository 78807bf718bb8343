#pragma once

#include <vector>

#include "engine/scene/object.h"

// Places its object's active children one after the other, from the upper left corner on. A child that is
// stretched between its anchors keeps its position on that axis.
class LayoutGroup : public Component {
public:
    enum class Kind { Vertical, Horizontal, Grid };
    enum class Align { Start, Center, End };

    Kind kind = Kind::Vertical;
    Vec2 spacing;
    float left = 0, right = 0, top = 0, bottom = 0;  // Padding.
    Align align = Align::Start;  // Aligns all children together, along the axis. A grid's axis is vertical.
    Align crossAlign = Align::Center;  // Aligns each child, across the axis; a grid's children together.
    bool expandsChildren = false;      // Children share the free space, except in a grid.
    bool fitsChildren = false;  // Gives the group the size that its children need, unless it is stretched.
    Vec2 cellSize{100, 100};    // Size of every child of a grid.
    int columns = 0;            // Number of columns of a grid; 0: as many as fit.

    // Called automatically before drawing, if something has changed. Call it to read the new places earlier.
    void Arrange();
    void Shown() override { Arrange(); }
    void LateFrame() override { ArrangeIfChanged(); }

private:
    void ArrangeIfChanged();
    size_t Fingerprint() const;
    void ArrangeLine(const std::vector<Object*>& children);
    void ArrangeGrid(const std::vector<Object*>& children);
    void RestoreLengths();
    // A child's length before and after it got its share of the free space.
    struct ExpandedChild {
        Ref<Object> child;
        float originalLength, expandedLength;
    };
    std::vector<ExpandedChild> expandedChildren_;
    size_t arrangedFingerprint_ = 0;
};
