#include <algorithm>
#include <array>

#include "engine/ui/graphics.h"

namespace {

// The picture that the light runs over, or a plain rectangle.
struct LitArea {
    SpriteRef sprite;
    Rect area;
};

LitArea FindLitArea(const Object& object) {
    const Rect wholeArea = object.LocalRect();
    const Image* image = object.Parent() ? object.Parent()->Get<Image>() : nullptr;
    const SpriteRef sprite = image ? image->GetSprite() : nullptr;
    // A picture with borders that keep their size is a frame or a row's background, and fills its rectangle.
    const bool hasBorder =
        sprite && std::ranges::any_of(sprite->border, [](float edge) { return edge != 0; });
    if (!sprite || hasBorder || sprite->size.x <= 0 || sprite->size.y <= 0)
        return {Pictures::WhiteSprite(), wholeArea};
    if (!image->keepAspectRatio) return {sprite, wholeArea};
    const Vec2 size =
        sprite->size * std::min(wholeArea.width / sprite->size.x, wholeArea.height / sprite->size.y);
    return {sprite, {wholeArea.Center().x - size.x / 2, wholeArea.Center().y - size.y / 2, size.x, size.y}};
}

}  // namespace

// Draws a slanted band, brightest in its middle. It comes in at the left edge, and is gone past the right one
// when the progress is 1.
void Shine::Draw(Painter& painter) {
    if (progress <= 0 || progress >= 1) return;
    const auto [sprite, area] = FindLitArea(*object);
    if (!sprite || !sprite->texture) return;
    const float width = area.height * 0.6f, slant = area.height * 0.35f;
    const float middle = Lerp(area.x - width - slant, area.Right() + width, progress);
    const Color bright = color * tint;
    const bool plain = sprite == Pictures::WhiteSprite();
    std::array<Vertex, 6> vertices;
    for (size_t i = 0; i < 6; ++i) {
        const bool top = i >= 3;
        const Vec2 point{middle + (float(i % 3) - 1) * width / 2 + (top ? slant : 0),
                         top ? area.Top() : area.y};
        const float across = plain ? 0.5f : (point.x - area.x) / area.width, up = plain ? 0.5f : top;
        vertices[i] = Vertex::Make(object->WorldMatrix() * point, Lerp(sprite->u0, sprite->u1, across),
                                   Lerp(sprite->v1, sprite->v0, up),
                                   bright.WithAlpha(i % 3 == 1 ? bright.a * 0.6f : 0));
    }
    static constexpr uint16_t indices[] = {0, 1, 4, 0, 4, 3, 1, 2, 5, 1, 5, 4};
    painter.PushClip(object->WorldMatrix(), area);
    painter.DrawTriangles(*sprite->texture, vertices, indices, Blend::Add);
    painter.PopClip();
}
