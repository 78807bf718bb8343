#include "engine/draw/drawable.h"

#include <algorithm>

void SpriteView::Draw(Painter& painter) {
    if (!sprite || !sprite->texture) return;
    const float point = painter.PointSize();
    const float side = flipX ? -1.f : 1.f;
    const Matrix place = object->World() * Matrix{point * side, 0, 0, point, 0, 0};
    if (tiledSize.x <= 0 || tiledSize.y <= 0 || sprite->size.x <= 0 || sprite->size.y <= 0) {
        painter.Quad(*sprite, place, color, blend);
        return;
    }
    // The area in points; tiles at its right and lower edge are cut.
    const Vec2 tile = sprite->size, size = tiledSize / point;
    const Vec2 corner = -(size * sprite->pivot);
    for (float y = size.y; y > 0.01f; y -= tile.y) {
        for (float x = 0; x < size.x - 0.01f; x += tile.x) {
            const Vec2 part{std::min(tile.x, size.x - x), std::min(tile.y, y)};
            painter.Part(*sprite->texture, {sprite->u0, sprite->v0},
                         {Lerp(sprite->u0, sprite->u1, part.x / tile.x),
                          Lerp(sprite->v0, sprite->v1, part.y / tile.y)},
                         place, {corner.x + x, corner.y + y - part.y, part.x, part.y}, color, blend);
        }
    }
}
