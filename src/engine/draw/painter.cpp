/*
 * Turns sprites, parts of textures and nine-slice sprites into vertices and indices, which all end
 * in the virtual DrawTriangles. The transform is applied here, so that method gets finished
 * positions. The alpha from PushAlpha is used here only to skip what would be invisible; the
 * vertices carry the tint's own alpha without it. Each PushAlpha needs its PopAlpha, in nested
 * order.
 */
#include "engine/draw/painter.h"

#include <algorithm>
#include <array>

namespace {

// Clamping comes first, since a value outside 0 to 1 wouldn't fit into a byte. Adding 0.5 rounds:
// 0.5 becomes 128.
uint8_t ToByte(float value) {
    return uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f);
}

// The widths of two opposite edges of a nine-slice sprite. They shrink if there isn't enough space for both.
struct Edges {
    float first, second;
    Edges(float fullFirst, float fullSecond, float space) {
        const float fullSum = fullFirst + fullSecond;
        // Edges of 30 and 10 in a space of 20 get the factor 0.5 and become 15 and 5. A negative
        // space counts as 0, and the test for a positive sum prevents a division by zero.
        const float factor = fullSum > space && fullSum > 0 ? std::max(space, 0.f) / fullSum : 1;
        first = fullFirst * factor;
        second = fullSecond * factor;
    }
};

}  // namespace

Vertex Vertex::Make(Vec2 point, float u, float v, const Color& tint) {
    return {point.x, point.y, ToByte(tint.r), ToByte(tint.g), ToByte(tint.b), ToByte(tint.a), u, v};
}

void Painter::DrawSprite(const Sprite& sprite, const Matrix& transform, const Color& tint, Blend blend) {
    if (!sprite.texture) return;
    DrawTexturePart(*sprite.texture, {sprite.u0, sprite.v0}, {sprite.u1, sprite.v1}, transform, sprite.Area(),
                    tint, blend);
}

void Painter::DrawTexturePart(const Texture& texture, Vec2 upperLeft, Vec2 lowerRight,
                              const Matrix& transform, Rect area, const Color& tint, Blend blend) {
    if (tint.a * alpha_ <= 0) return;
    // Clockwise from the upper left. In space y points up, but v grows downward in the texture, so
    // the top edge gets the smaller v.
    const Vertex corners[] = {
        Vertex::Make(transform * Vec2{area.x, area.Top()}, upperLeft.x, upperLeft.y, tint),
        Vertex::Make(transform * Vec2{area.Right(), area.Top()}, lowerRight.x, upperLeft.y, tint),
        Vertex::Make(transform * Vec2{area.Right(), area.y}, lowerRight.x, lowerRight.y, tint),
        Vertex::Make(transform * Vec2{area.x, area.y}, upperLeft.x, lowerRight.y, tint)};
    static constexpr uint16_t indices[] = {0, 1, 2, 0, 2, 3};
    DrawTriangles(texture, corners, indices, blend);
}

void Painter::DrawNineSlice(const Sprite& sprite, const Matrix& transform, Rect area, const Color& tint) {
    if (!sprite.texture || tint.a * alpha_ <= 0) return;
    const auto [left, top, right, bottom] = sprite.border;
    // Without a border, one rectangle does the work of nine.
    if (left + top + right + bottom <= 0)
        return DrawTexturePart(*sprite.texture, {sprite.u0, sprite.v0}, {sprite.u1, sprite.v1}, transform,
                               area, tint);
    const Edges x(left, right, area.width), y(bottom, top, area.height);
    // Only these positions use the shrunken edges. The texture coordinates below keep the full
    // border, so a narrow area squeezes the border instead of cutting it off.
    const float xs[] = {area.x, area.x + x.first, area.Right() - x.second, area.Right()};
    const float ys[] = {area.y, area.y + y.first, area.Top() - y.second, area.Top()};
    // Texture distance per layout point: a sprite 50 points wide that covers 0.25 of the texture
    // has 0.005, so a border of 10 takes 0.05. The lower limit of 1 avoids a division by zero.
    const float du = (sprite.u1 - sprite.u0) / std::max(sprite.size.x, 1.f);
    const float dv = (sprite.v1 - sprite.v0) / std::max(sprite.size.y, 1.f);
    const float us[] = {sprite.u0, sprite.u0 + left * du, sprite.u1 - right * du, sprite.u1};
    // Runs from v1 to v0 because the rows in `ys` go from bottom to top.
    const float vs[] = {sprite.v1, sprite.v1 - bottom * dv, sprite.v0 + top * dv, sprite.v0};
    std::array<Vertex, 16> vertices;
    for (size_t row = 0; row < 4; ++row)
        for (size_t column = 0; column < 4; ++column)
            vertices[row * 4 + column] =
                Vertex::Make(transform * Vec2{xs[column], ys[row]}, us[column], vs[row], tint);
    // Nine cells with two triangles each make 54 indices, computed at compile time. A cell's lower
    // left vertex is n, its upper left n + 4; the last cell uses 10, 11, 15 and 10, 15, 14.
    static constexpr auto indices = [] {
        std::array<uint16_t, 54> made{};
        size_t count = 0;
        for (uint16_t row = 0; row < 3; ++row)
            for (uint16_t column = 0; column < 3; ++column)
                for (int step : {0, 1, 5, 0, 5, 4}) made[count++] = uint16_t(row * 4 + column + step);
        return made;
    }();
    DrawTriangles(*sprite.texture, vertices, indices);
}

void Painter::PushAlpha(float alpha) {
    // The old value is stored because dividing by `alpha` later couldn't undo a factor of 0.
    alphaStack_.push_back(alpha_);
    alpha_ *= alpha;
}

void Painter::PopAlpha() {
    alpha_ = alphaStack_.back();
    alphaStack_.pop_back();
}
