/*
 * Places the active children of an object in a line or a grid, and can resize the group to them or
 * them to the group. Arrange first undoes its previous stretching, lets labels and inner groups
 * find their size, then measures and places. ArrangeIfChanged compares a hash of the inputs with
 * the one stored after the last run, so an unchanged group costs only the hash. Sizes and
 * positions along a stretched axis are left alone, since the anchors determine them.
 */
#include "engine/ui/layout_group.h"

#include <bit>

#include "engine/ui/graphics.h"

namespace {

float& AlongAxis(Vec2& vector, bool vertical) {
    return vertical ? vector.y : vector.x;
}
float AlongAxis(const Vec2& vector, bool vertical) {
    return vertical ? vector.y : vector.x;
}

bool IsStretched(Object* object, bool vertical) {
    const Placement placement = object->GetPlacement();
    return AlongAxis(placement.anchorMin, vertical) != AlongAxis(placement.anchorMax, vertical);
}

void Resize(Object* object, float length, bool vertical) {
    if (IsStretched(object, vertical)) return;
    Vec2 size = object->GetPlacement().size;
    if (AlongAxis(size, vertical) == length) return;
    AlongAxis(size, vertical) = length;
    object->SetSize(size);
}

// Moves a child so that its left or upper edge has this distance from its parent's.
void MoveToDistance(Object* child, float distance, bool vertical) {
    if (IsStretched(child, vertical)) return;
    const Rect outer = child->Parent()->LocalRect(), own = child->LocalRect();
    const Vec3 position = child->Position();
    Vec2 anchored = child->AnchoredPosition();
    // The child moves by the difference between wanted and present edge, so its anchors and pivot
    // don't matter. y points up: with the parent's top at 100, a distance of 10 and the child's
    // top at 60, it rises by 30.
    if (vertical)
        anchored.y += outer.Top() - distance - (position.y + own.Top());
    else
        anchored.x += outer.x + distance - (position.x + own.x);
    if (anchored != child->AnchoredPosition()) child->SetAnchoredPosition(anchored);
}

float AlignedStart(LayoutGroup::Align align, float free) {
    if (free <= 0) return 0;  // Children that don't fit run over the far edge.
    return align == LayoutGroup::Align::Start ? 0 : align == LayoutGroup::Align::Center ? free / 2 : free;
}

}  // namespace

// Gives expanded children their length back, unless they were resized in the meantime.
void LayoutGroup::RestoreLengths() {
    // Must run before measuring, or the stretched lengths would count as the children's own. Two
    // children of 50 stretched to 100 each in a group of 200 would then stay at 100 when the group
    // shrinks to 150.
    const bool vertical = kind == Kind::Vertical;
    for (const auto& [child, originalLength, expandedLength] : expandedChildren_)
        if (child && AlongAxis(child->GetPlacement().size, vertical) == expandedLength)
            Resize(child.Get(), originalLength, vertical);
    expandedChildren_.clear();
}

void LayoutGroup::Arrange() {
    RestoreLengths();
    std::vector<Object*> children;
    for (int i = 0; i < object->ChildCount(); ++i) {
        Object* child = object->Child(i);
        if (!child->IsActiveSelf() || !child->HasRect()) continue;
        // Labels and inner groups settle their sizes first because the lines below measure them.
        // The recursion finishes the innermost groups before the outer ones.
        if (auto* label = child->Get<Label>()) label->FitHeight();
        if (auto* inner = child->Get<LayoutGroup>(); inner && inner->fitsChildren) inner->Arrange();
        children.push_back(child);
    }
    if (kind == Kind::Grid)
        ArrangeGrid(children);
    else
        ArrangeLine(children);
    // Taken after arranging, which itself changes sizes. An earlier hash would differ in the next
    // frame and cause another run.
    arrangedFingerprint_ = Fingerprint();
}

void LayoutGroup::ArrangeLine(const std::vector<Object*>& children) {
    const bool vertical = kind == Kind::Vertical;
    const float before = vertical ? top : left, after = vertical ? bottom : right;
    const float beforeCross = vertical ? left : top, afterCross = vertical ? right : bottom;
    const float gap = AlongAxis(spacing, vertical);

    float length = 0, crossLength = 0;
    for (Object* child : children) {
        const Vec2 size = child->LocalRect().Size();
        length += AlongAxis(size, vertical);
        // A child stretched across the axis takes its size from the group, so it can't help to
        // determine the group's size.
        if (!IsStretched(child, !vertical)) crossLength = std::max(crossLength, AlongAxis(size, !vertical));
    }
    if (!children.empty()) length += gap * float(children.size() - 1);
    if (fitsChildren) {
        Resize(object, length + before + after, vertical);
        // Without any child that has a size of its own across the axis, the group keeps its
        // present one.
        if (crossLength > 0) Resize(object, crossLength + beforeCross + afterCross, !vertical);
    }

    // Read only now, because the fitting above may have resized the group.
    const Vec2 groupSize = object->LocalRect().Size();
    const float freeSpace = AlongAxis(groupSize, vertical) - before - after - length;
    // With a length of 300, padding of 10 at both ends, a gap of 20 and two children of 100, 60
    // are free and each child gets 30. The line is then full, so `align` has nothing left to
    // distribute.
    const float extraLength =
        expandsChildren && freeSpace > 0 && !children.empty() ? freeSpace / float(children.size()) : 0;
    float distance = before + (extraLength > 0 ? 0 : AlignedStart(align, freeSpace));
    for (Object* child : children) {
        const Vec2 size = child->LocalRect().Size();
        const float childLength = AlongAxis(size, vertical) + extraLength;
        if (extraLength > 0) {
            // `size` was read before the resize, so RestoreLengths gets the child's own length.
            expandedChildren_.push_back({child, AlongAxis(size, vertical), childLength});
            Resize(child, childLength, vertical);
        }
        MoveToDistance(child, distance, vertical);
        const float freeCross =
            AlongAxis(groupSize, !vertical) - beforeCross - afterCross - AlongAxis(size, !vertical);
        // A centered child that is too large runs over both edges.
        const float shift = crossAlign == Align::Center ? freeCross / 2 : AlignedStart(crossAlign, freeCross);
        MoveToDistance(child, beforeCross + shift, !vertical);
        distance += childLength + gap;
    }
}

void LayoutGroup::ArrangeGrid(const std::vector<Object*>& children) {
    const float width = object->LocalRect().width - left - right;
    // A width of 320 with cells of 100 and gaps of 10 gives 330 / 110 = 3 columns; the added
    // spacing makes up for the last column having no gap. The 0.01 keeps rounding errors from
    // losing a column that just fits.
    const int fitting = std::max(1, int((width + spacing.x + 0.01f) / std::max(1.f, cellSize.x + spacing.x)));
    const int columnCount = columns > 0 ? columns : fitting;
    const int count = int(children.size());
    // Rows are rounded up: 7 children in 3 columns need 3. Two children in 3 columns use only 2,
    // so the block is aligned by its real width.
    const int usedColumns = std::min(columnCount, count), rows = (count + columnCount - 1) / columnCount;
    const auto needed = [](int cells, float size, float gap) {
        return cells ? float(cells) * (size + gap) - gap : 0;
    };
    const Vec2 block{needed(usedColumns, cellSize.x, spacing.x), needed(rows, cellSize.y, spacing.y)};
    if (fitsChildren) {
        // With automatic columns the width is an input that decides their number, so only a fixed
        // number may set it.
        if (columns > 0) Resize(object, block.x + left + right, false);
        Resize(object, block.y + top + bottom, true);
    }
    const Vec2 groupSize = object->LocalRect().Size();
    const float startX = left + AlignedStart(crossAlign, groupSize.x - left - right - block.x);
    const float startY = top + AlignedStart(align, groupSize.y - top - bottom - block.y);
    for (int i = 0; i < count; ++i) {
        Object* child = children[i];
        // The size comes first, since MoveToDistance measures the child's present edges. Child 4
        // of a grid with 3 columns lands in column 1 of row 1, all counted from 0.
        Resize(child, cellSize.x, false);
        Resize(child, cellSize.y, true);
        MoveToDistance(child, startX + float(i % columnCount) * (cellSize.x + spacing.x), false);
        MoveToDistance(child, startY + float(i / columnCount) * (cellSize.y + spacing.y), true);
    }
}

void LayoutGroup::ArrangeIfChanged() {
    if (Fingerprint() != arrangedFingerprint_) Arrange();
}

size_t LayoutGroup::Fingerprint() const {
    size_t hash = 14695981039346656037u;  // FNV-1a
    const auto add = [&](float value) { hash = (hash ^ std::bit_cast<uint32_t>(value)) * 1099511628211u; };
    const auto addSize = [&](const Rect& rect) {
        add(rect.width);
        add(rect.height);
    };
    for (float value : {spacing.x, spacing.y, left, right, top, bottom, cellSize.x, cellSize.y}) add(value);
    // The alignments are 0 to 2, so each keeps a decimal digit of its own: 3 columns with Center
    // and End give 312.
    add(float(columns * 100 + int(align) * 10 + int(crossAlign)));
    addSize(object->LocalRect());
    for (int i = 0; i < object->ChildCount(); ++i) {
        const Object* child = object->Child(i);
        if (!child->IsActiveSelf()) continue;
        addSize(child->LocalRect());
        // The address makes a child count as new even if it replaces one of the same size.
        hash ^= reinterpret_cast<uintptr_t>(child);
    }
    return hash;
}
