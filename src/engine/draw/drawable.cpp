/*
 * Draws a sprite once, or repeats it to fill tiledSize if that and the sprite's size are positive.
 * Without a sprite or texture it draws nothing.
 */
#include "engine/draw/drawable.h"

#include <algorithm>

void SpriteView::Draw(Painter& painter) {
    if (!sprite || !sprite->texture) return;
    const float point = painter.PointSize();
    // Lets the sprite be measured in points, which the matrix scales to world units.
    const Matrix transform = object->WorldMatrix() * Matrix{point, 0, 0, point, 0, 0};
    if (tiledSize.x <= 0 || tiledSize.y <= 0 || sprite->size.x <= 0 || sprite->size.y <= 0) {
        painter.DrawSprite(*sprite, transform, color, blend);
        return;
    }
    // Sizes are in points. Tiles at the right and lower edges are cut.
    const Vec2 tile = sprite->size, size = tiledSize / point;
    // A pivot of 0.5 centers the area on the object.
    const Vec2 corner = -(size * sprite->pivot);
    // Rows run from the top down, with y as the height left. Tiles 100 high in a height of 250
    // start at 150, 50 and 0, the last one cut to 50. The 0.01 avoids slivers caused by rounding.
    for (float y = size.y; y > 0.01f; y -= tile.y) {
        for (float x = 0; x < size.x - 0.01f; x += tile.x) {
            const Vec2 visible{std::min(tile.x, size.x - x), std::min(tile.y, y)};
            painter.DrawTexturePart(*sprite->texture, {sprite->u0, sprite->v0},
                                    {Lerp(sprite->u0, sprite->u1, visible.x / tile.x),
                                     Lerp(sprite->v0, sprite->v1, visible.y / tile.y)},
                                    transform, {corner.x + x, corner.y + y - visible.y, visible.x, visible.y},
                                    color, blend);
        }
    }
}
