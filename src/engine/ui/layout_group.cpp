#include "engine/ui/layout.h"

#include <bit>

#include "engine/ui/graphics.h"

namespace {

float& Along(Vec2& vector, bool upright) {
    return upright ? vector.y : vector.x;
}
float Along(const Vec2& vector, bool upright) {
    return upright ? vector.y : vector.x;
}

bool Stretched(Object* object, bool upright) {
    const Placement& place = object->Rectangle();
    return Along(place.anchorMin, upright) != Along(place.anchorMax, upright);
}

void Resize(Object* object, float length, bool upright) {
    if (Stretched(object, upright)) return;
    Vec2 size = object->Rectangle().size;
    if (Along(size, upright) == length) return;
    Along(size, upright) = length;
    object->SetSize(size);
}

// Puts a child's left or upper edge at that distance from its parent's.
void PutAt(Object* child, float distance, bool upright) {
    if (Stretched(child, upright)) return;
    const Rect outer = child->Parent()->LocalRect(), own = child->LocalRect();
    const Vec3 position = child->Position();
    Vec2 anchored = child->Anchored();
    if (upright)
        anchored.y += outer.Top() - distance - (position.y + own.Top());
    else
        anchored.x += outer.x + distance - (position.x + own.x);
    if (anchored != child->Anchored()) child->SetAnchored(anchored);
}

float Start(LayoutGroup::Align align, float free) {
    if (free <= 0) return 0;  // what doesn't fit runs over the far edge
    return align == LayoutGroup::Align::Start ? 0 : align == LayoutGroup::Align::Center ? free / 2 : free;
}

}  // namespace

// Children that were sized anew in the meantime keep that size as their own.
void LayoutGroup::TakeSharesBack() {
    const bool upright = kind == Kind::Vertical;
    for (const auto& [child, own, given] : expanded_)
        if (child && Along(child->Rectangle().size, upright) == given) Resize(child.Get(), own, upright);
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
    const bool upright = kind == Kind::Vertical;
    const float before = upright ? top : left, after = upright ? bottom : right;
    const float beforeCross = upright ? left : top, afterCross = upright ? right : bottom;
    const float gap = Along(spacing, upright);

    float length = 0, breadth = 0;
    for (Object* child : children) {
        const Vec2 size = child->LocalRect().Size();
        length += Along(size, upright);
        if (!Stretched(child, !upright)) breadth = std::max(breadth, Along(size, !upright));
    }
    if (!children.empty()) length += gap * float(children.size() - 1);
    if (fitOwn) {
        Resize(object, length + before + after, upright);
        if (breadth > 0) Resize(object, breadth + beforeCross + afterCross, !upright);
    }

    const Vec2 own = object->LocalRect().Size();
    const float free = Along(own, upright) - before - after - length;
    const float share = expand && free > 0 && !children.empty() ? free / float(children.size()) : 0;
    float at = before + (share > 0 ? 0 : Start(align, free));
    for (Object* child : children) {
        const Vec2 size = child->LocalRect().Size();
        const float taken = Along(size, upright) + share;
        if (share > 0) {
            expanded_.push_back({child, Along(size, upright), taken});
            Resize(child, taken, upright);
        }
        PutAt(child, at, upright);
        const float freeCross = Along(own, !upright) - beforeCross - afterCross - Along(size, !upright);
        const float shift = cross == Align::Center ? freeCross / 2 : Start(cross, freeCross);
        PutAt(child, beforeCross + shift, !upright);
        at += taken + gap;
    }
}

void LayoutGroup::ArrangeGrid(const std::vector<Object*>& children) {
    const float room = object->LocalRect().width - left - right;
    const int fitting = std::max(1, int((room + spacing.x + 0.01f) / std::max(1.f, cell.x + spacing.x)));
    const int across = columns > 0 ? columns : fitting;
    const int count = int(children.size());
    const int used = std::min(across, count), rows = (count + across - 1) / across;
    const auto needed = [](int cells, float size, float gap) {
        return cells ? float(cells) * (size + gap) - gap : 0;
    };
    const Vec2 block{needed(used, cell.x, spacing.x), needed(rows, cell.y, spacing.y)};
    if (fitOwn) {
        if (columns > 0) Resize(object, block.x + left + right, false);
        Resize(object, block.y + top + bottom, true);
    }
    const Vec2 own = object->LocalRect().Size();
    const float startX = left + Start(cross, own.x - left - right - block.x);
    const float startY = top + Start(align, own.y - top - bottom - block.y);
    for (int i = 0; i < count; ++i) {
        Object* child = children[i];
        Resize(child, cell.x, false);
        Resize(child, cell.y, true);
        PutAt(child, startX + float(i % across) * (cell.x + spacing.x), false);
        PutAt(child, startY + float(i / across) * (cell.y + spacing.y), true);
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
