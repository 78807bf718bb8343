#pragma once

#include "engine/draw/painter.h"
#include "engine/scene/object.h"

// A component that can be seen. In the world, drawables are sorted by `order`, then by depth (a smaller z
// lies in front), then by hierarchy. Below a canvas they are drawn in hierarchy order.
class Drawable : public Component {
public:
    Color color;
    int order = 0;
    bool resting = false;  // it has nothing to show just now, and a frame of the world passes it by
    Drawable() { traits |= IsDrawable; }
    virtual void Draw(Painter& painter) = 0;
};

// A picture in the world. One layout point of a sprite is 1/100 of a world unit.
class SpriteView : public Drawable {
public:
    static constexpr float PointsPerUnit = 100;
    SpriteRef sprite;
    bool flipX = false;
    Blend blend = Blend::Normal;
    Vec2 tiledSize;  // in units; not zero: the picture repeats to fill it, around the pivot
    void Draw(Painter& painter) override;
};
