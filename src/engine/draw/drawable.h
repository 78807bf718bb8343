#pragma once

#include "engine/draw/painter.h"
#include "engine/scene/object.h"

// A component that draws something. In the world, drawables are sorted by `order` (a larger one is in front),
// then by depth (a smaller z is in front), then by hierarchy. Below a canvas they are drawn in hierarchy
// order.
class Drawable : public Component {
public:
    Color color;
    int order = 0;
    bool idle = false;  // Has nothing to draw at the moment, so cameras skip it.
    Drawable() { traits |= DrawableTrait; }
    virtual void Draw(Painter& painter) = 0;
};

// A picture in the world. One layout point of a sprite is 1/100 of a world unit.
class SpriteView : public Drawable {
public:
    static constexpr float PointsPerUnit = 100;
    SpriteRef sprite;
    Blend blend = Blend::Normal;
    // World units. Unless it is zero, the picture repeats to fill this size, around the pivot.
    Vec2 tiledSize;
    void Draw(Painter& painter) override;
};
