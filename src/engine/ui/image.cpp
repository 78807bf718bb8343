/*
 * Draws a sprite, or a plain white one if none is set, tinted and fitted into the object's
 * rectangle. Draw settles the color and the area, then hands over to DrawTiles or DrawFilled.
 * Complete pictures go out as nine slices, while partly filled ones become a fan of triangles.
 * MakeVertex takes position and texture coordinates from the same fraction, so cutting a shape
 * also cuts its picture instead of squeezing it.
 */
#include <array>

#include "engine/ui/graphics.h"

namespace {

// Returns the vertex at a point of the picture, given as fractions of its area from the lower left corner.
Vertex MakeVertex(const Sprite& sprite, const Matrix& matrix, Rect area, Vec2 fraction, const Color& tint) {
    const Vec2 point = matrix * Vec2{area.x + fraction.x * area.width, area.y + fraction.y * area.height};
    // v runs from v1 at the lower edge to v0 at the upper one, against the direction of y.
    return Vertex::Make(point, Lerp(sprite.u0, sprite.u1, fraction.x), Lerp(sprite.v1, sprite.v0, fraction.y),
                        tint);
}

}  // namespace

void Image::SetSprite(std::string_view name) {
    sprite_ = name.empty() ? nullptr : Pictures::FindSprite(name);
}

void Image::Draw(Painter& painter) {
    const Color shownColor = color * tint;
    if (shownColor.a <= 0 || (fill != Fill::None && fillFraction <= 0)) return;
    Rect area = object->LocalRect();
    if (!sprite_) {
        if (const SpriteRef white = Pictures::WhiteSprite()) DrawFilled(painter, *white, area, shownColor);
        return;
    }
    if (keepAspectRatio && sprite_->size.x > 0 && sprite_->size.y > 0) {
        // The smaller ratio wins, so the picture fits both ways: 100 x 50 in an area of 200 x 200
        // is scaled by 2 to 200 x 100 and centered.
        const Vec2 size =
            sprite_->size * std::min(area.width / sprite_->size.x, area.height / sprite_->size.y);
        area = {area.Center().x - size.x / 2, area.Center().y - size.y / 2, size.x, size.y};
    }
    if (tiled)
        DrawTiles(painter, *sprite_, area, shownColor);
    else
        DrawFilled(painter, *sprite_, area, shownColor);
}

void Image::DrawFilled(Painter& painter, const Sprite& sprite, Rect area, const Color& tint) const {
    Matrix matrix = object->WorldMatrix();
    // Mirrors x around the area's center before the world matrix applies: with a center of 20, 10
    // becomes 30. A fill from the left then grows from the right.
    if (flipX) matrix = matrix * Matrix{-1, 0, 0, 1, 2 * area.Center().x, 0};
    const float visible = std::min(fillFraction, 1.f);
    if (fill == Fill::None || visible >= 1) return painter.DrawNineSlice(sprite, matrix, area, tint);
    if (!sprite.texture) return;

    // The outline of the visible part, as a fan around its first point.
    std::array<Vec2, 7> outline;
    // Radial needs the most room: center, top, four corners and the end of the ray make 7 points,
    // thus 5 triangles and 15 indices.
    size_t count = 0;
    switch (fill) {
        case Fill::Left: outline = {{{0, 0}, {0, 1}, {visible, 1}, {visible, 0}}}, count = 4; break;
        case Fill::Bottom: outline = {{{0, 0}, {0, visible}, {1, visible}, {1, 0}}}, count = 4; break;
        default: {  // Fill::Radial
            outline[count++] = {0.5f, 0.5f};
            outline[count++] = {0.5f, 1};
            static constexpr Vec2 corners[] = {{1, 1}, {1, 0}, {0, 0}, {0, 1}};
            // Clockwise from the top, the corners lie at 1/8, 3/8, 5/8 and 7/8 of the turn. At 0.5
            // the first two are included and the ray ends at the middle of the lower edge, which
            // shows the right half.
            for (int corner = 0; corner < 4 && visible > (float(corner) + 0.5f) / 4; ++corner)
                outline[count++] = corners[corner];
            const float angle = visible * 2 * 3.14159265f;
            const Vec2 ray{std::sin(angle), std::cos(angle)};
            // Dividing by the larger component stretches the ray to the edge of the unit square:
            // at a quarter turn it ends at (1, 0.5).
            outline[count++] = Vec2{0.5f, 0.5f} + ray * (0.5f / std::max(std::abs(ray.x), std::abs(ray.y)));
        }
    }
    std::array<Vertex, 7> vertices;
    std::array<uint16_t, 15> indices;
    size_t used = 0;
    for (size_t i = 0; i < count; ++i) {
        vertices[i] = MakeVertex(sprite, matrix, area, outline[i], tint);
        if (i < 2) continue;
        indices[used++] = 0;
        indices[used++] = uint16_t(i - 1);
        indices[used++] = uint16_t(i);
    }
    painter.DrawTriangles(*sprite.texture, {vertices.data(), count}, {indices.data(), used});
}

// Draws tiles from the upper left corner on; the last ones are cut off.
void Image::DrawTiles(Painter& painter, const Sprite& sprite, Rect area, const Color& tint) const {
    // Both loops step by the sprite's size, so a size near zero would hardly advance them.
    if (!sprite.texture || sprite.size.x < 1 || sprite.size.y < 1) return;
    const Matrix& matrix = object->WorldMatrix();
    static constexpr uint16_t indices[] = {0, 1, 2, 0, 2, 3};
    for (float top = area.Top(); top > area.y; top -= sprite.size.y)
        for (float left = area.x; left < area.Right(); left += sprite.size.x) {
            const Rect tile{left, top - sprite.size.y, sprite.size.x, sprite.size.y};
            // In an area 250 wide with tiles of 100, the third tile starts at 200 and gets `right`
            // = 0.5. `bottom` cuts the lowest row from below in the same way.
            const float right = std::min(1.f, (area.Right() - left) / tile.width);
            const float bottom = std::max(0.f, (area.y - tile.y) / tile.height);
            const Vertex vertices[] = {MakeVertex(sprite, matrix, tile, {0, bottom}, tint),
                                       MakeVertex(sprite, matrix, tile, {0, 1}, tint),
                                       MakeVertex(sprite, matrix, tile, {right, 1}, tint),
                                       MakeVertex(sprite, matrix, tile, {right, bottom}, tint)};
            painter.DrawTriangles(*sprite.texture, vertices, indices);
        }
}
