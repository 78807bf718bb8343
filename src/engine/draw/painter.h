#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/draw/sprite.h"

struct Vertex {
    float x, y;
    uint8_t r, g, b, a;
    float u, v;
    static Vertex Make(Vec2 point, float u, float v, const Color& tint);
};

enum class Blend : uint8_t { Normal, Add };

// Draws sprites and triangles. A `transform` maps a sprite's layout points to the space of the camera or
// canvas, in which y points up.
class Painter {
public:
    virtual ~Painter() = default;

    void DrawSprite(const Sprite& sprite, const Matrix& transform, const Color& tint,
                    Blend blend = Blend::Normal);
    // Draws a part of a texture, whose corners are given from 0 to 1, into a rectangle.
    void DrawTexturePart(const Texture& texture, Vec2 upperLeft, Vec2 lowerRight, const Matrix& transform,
                         Rect area, const Color& tint, Blend blend = Blend::Normal);
    // Stretches a sprite to a rectangle, except for its border.
    void DrawNineSlice(const Sprite& sprite, const Matrix& transform, Rect area, const Color& tint);
    // Takes vertices in the space of the camera or canvas.
    virtual void DrawTriangles(const Texture& texture, std::span<const Vertex> vertices,
                               std::span<const uint16_t> indices, Blend blend = Blend::Normal) = 0;

    // Clips to the upright rectangle around the transformed area, until PopClip.
    virtual void PushClip(const Matrix& transform, Rect area) = 0;
    virtual void PopClip() = 0;
    void PushAlpha(float alpha);  // Multiplies the alpha of everything that is drawn until PopAlpha.
    void PopAlpha();

    // Maps the current space, of a camera or a canvas, to pixels from the screen's upper left corner.
    const Matrix& ToPixels() const { return toPixels_; }
    // Returns the size of a layout point in the current space: 1 on a canvas, 0.01 in the world.
    float PointSize() const { return pointSize_; }

protected:
    Matrix toPixels_;
    float pointSize_ = 1;
    float alpha_ = 1;
    std::vector<float> alphaStack_;
};
