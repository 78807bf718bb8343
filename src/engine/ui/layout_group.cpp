#include "engine/ui/layout.h"

#include <bit>

#include "engine/ui/graphics.h"

namespace {

float& Along(Vec2& vector, bool vertical) {
    return vertical ? vector.y : vector.x;
}
float Along(const Vec2& vector, bool vertical) {
    return vertical ? vector.y : vector.x;
}

bool Stretched(Object* object, bool vertical) {
    const Placement& rectangle = object->Rectangle();
    return Along(rectangle.anchorMin, vertical) != Along(rectangle.anchorMax, vertical);
}

void Resize(Object* object, float length, bool vertical) {
    if (Stretched(object, vertical)) return;
    Vec2 size = object->Rectangle().size;
    if (Along(size, vertical) == length) return;
    Along(size, vertical) = length;
    object->SetSize(size);
}

// Moves a child so that its left or upper edge has this distance from its parent's.
void PutAt(Object* child, float distance, bool vertical) {
    if (Stretched(child, vertical)) return;
    const Rect outer = child->Parent()->LocalRect(), own = child->LocalRect();
    const Vec3 position = child->Position();
    Vec2 anchored = child->Anchored();
    if (vertical)
        anchored.y += outer.Top() - distance - (position.y + own.Top());
    else
        anchored.x += outer.x + distance - (position.x + own.x);
    if (anchored != child->Anchored()) child->SetAnchored(anchored);
}

float Start(LayoutGroup::Align align, float free) {
    if (free <= 0) return 0;  // Children that don't fit run over the far edge.
    return align == LayoutGroup::Align::Start ? 0 : align == LayoutGroup::Align::Center ? free / 2 : free;
}

}  // namespace

// Gives expanded children their length back, unless they were resized in the meantime.
void LayoutGroup::TakeSharesBack() {
    const bool vertical = kind == Kind::Vertical;
    for (const auto& [child, originalLength, expandedLength] : expanded_)
        if (child && Along(child->Rectangle().size, vertical) == expandedLength)
            Resize(child.Get(), originalLength, vertical);
    expanded_.clear();
}

void LayoutGroup::Arrange() {
    TakeSharesBack();
    std::vector<Object*> children;
    for (int i = 0; i < object->ChildCount(); ++i) {
        Object* child = object->Child(i);
        if (!child->ActiveSelf() || !child->HasRect()) continue;
        if (auto* label = child->Get<Label>()) label->Grow();
        if (auto* inner = child->Get<LayoutGroup>(); inner && inner->fitOwn) inner->Arrange();
        children.push_back(child);
    }
    if (kind == Kind::Grid)
        ArrangeGrid(children);
    else
        ArrangeLine(children);
    arranged_ = Fingerprint();
}

void LayoutGroup::ArrangeLine(const std::vector<Object*>& children) {
    const bool vertical = kind == Kind::Vertical;
    const float before = vertical ? top : left, after = vertical ? bottom : right;
    const float beforeCross = vertical ? left : top, afterCross = vertical ? right : bottom;
    const float gap = Along(spacing, vertical);

    float length = 0, crossLength = 0;
    for (Object* child : children) {
        const Vec2 size = child->LocalRect().Size();
        length += Along(size, vertical);
        if (!Stretched(child, !vertical)) crossLength = std::max(crossLength, Along(size, !vertical));
    }
    if (!children.empty()) length += gap * float(children.size() - 1);
    if (fitOwn) {
        Resize(object, length + before + after, vertical);
        if (crossLength > 0) Resize(object, crossLength + beforeCross + afterCross, !vertical);
    }

    const Vec2 groupSize = object->LocalRect().Size();
    const float freeSpace = Along(groupSize, vertical) - before - after - length;
    const float extraLength =
        expand && freeSpace > 0 && !children.empty() ? freeSpace / float(children.size()) : 0;
    float distance = before + (extraLength > 0 ? 0 : Start(align, freeSpace));
    for (Object* child : children) {
        const Vec2 size = child->LocalRect().Size();
        const float childLength = Along(size, vertical) + extraLength;
        if (extraLength > 0) {
            expanded_.push_back({child, Along(size, vertical), childLength});
            Resize(child, childLength, vertical);
        }
        PutAt(child, distance, vertical);
        const float freeCross =
            Along(groupSize, !vertical) - beforeCross - afterCross - Along(size, !vertical);
        const float shift = cross == Align::Center ? freeCross / 2 : Start(cross, freeCross);
        PutAt(child, beforeCross + shift, !vertical);
        distance += childLength + gap;
    }
}

void LayoutGroup::ArrangeGrid(const std::vector<Object*>& children) {
    const float width = object->LocalRect().width - left - right;
    const int fitting = std::max(1, int((width + spacing.x + 0.01f) / std::max(1.f, cell.x + spacing.x)));
    const int columnCount = columns > 0 ? columns : fitting;
    const int count = int(children.size());
    const int usedColumns = std::min(columnCount, count), rows = (count + columnCount - 1) / columnCount;
    const auto needed = [](int cells, float size, float gap) {
        return cells ? float(cells) * (size + gap) - gap : 0;
    };
    const Vec2 block{needed(usedColumns, cell.x, spacing.x), needed(rows, cell.y, spacing.y)};
    if (fitOwn) {
        if (columns > 0) Resize(object, block.x + left + right, false);
        Resize(object, block.y + top + bottom, true);
    }
    const Vec2 groupSize = object->LocalRect().Size();
    const float startX = left + Start(cross, groupSize.x - left - right - block.x);
    const float startY = top + Start(align, groupSize.y - top - bottom - block.y);
    for (int i = 0; i < count; ++i) {
        Object* child = children[i];
        Resize(child, cell.x, false);
        Resize(child, cell.y, true);
        PutAt(child, startX + float(i % columnCount) * (cell.x + spacing.x), false);
        PutAt(child, startY + float(i / columnCount) * (cell.y + spacing.y), true);
    }
}

void LayoutGroup::Settle() {
    if (Fingerprint() != arranged_) Arrange();
}

size_t LayoutGroup::Fingerprint() const {
    size_t print = 14695981039346656037u;
    const auto add = [&](float value) { print = (print ^ std::bit_cast<uint32_t>(value)) * 1099511628211u; };
    const auto addSize = [&](const Rect& rect) {
        add(rect.width);
        add(rect.height);
    };
    for (float value : {spacing.x, spacing.y, left, right, top, bottom, cell.x, cell.y}) add(value);
    add(float(columns * 100 + int(align) * 10 + int(cross)));
    addSize(object->LocalRect());
    for (int i = 0; i < object->ChildCount(); ++i) {
        const Object* child = object->Child(i);
        if (!child->ActiveSelf()) continue;
        addSize(child->LocalRect());
        print ^= reinterpret_cast<uintptr_t>(child);
    }
    return print;
}
