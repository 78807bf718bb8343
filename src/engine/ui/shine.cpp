#include <array>

#include "engine/ui/graphics.h"

// A slanted band, brightest in its middle, that enters on the left and has left on the right at 1.
void Shine::Draw(Painter& painter) {
    const SpriteRef white = Pictures::White();
    if (factor <= 0 || factor >= 1 || !white || !white->texture) return;
    const Rect area = object->LocalRect();
    const float width = area.height * 0.6f, slant = area.height * 0.35f;
    const float middle = Lerp(area.x - width - slant, area.Right() + width, factor);
    const Color bright = color * tint;
    std::array<Vertex, 6> vertices;
    for (size_t i = 0; i < 6; ++i) {
        const bool top = i >= 3;
        const Vec2 point =
            object->World() * Vec2{middle + (static_cast<float>(i % 3) - 1) * width / 2 + (top ? slant : 0),
                                   top ? area.Top() : area.y};
        vertices[i] = Vertex::At(point, (white->u0 + white->u1) / 2, (white->v0 + white->v1) / 2,
                                 bright.WithAlpha(i % 3 == 1 ? bright.a * 0.6f : 0));
    }
    static constexpr uint16_t indices[] = {0, 1, 4, 0, 4, 3, 1, 2, 5, 1, 5, 4};
    painter.PushClip(object->World(), area);
    painter.Triangles(*white->texture, vertices, indices, Blend::Add);
    painter.PopClip();
}
