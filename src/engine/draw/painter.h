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
    static Vertex At(Vec2 point, float u, float v, const Color& tint);
};

enum class Blend : uint8_t { Normal, Add };

// What drawables draw with. Places map a sprite's layout points to the camera's or the canvas's space, where
// y goes up.
class Painter {
public:
    virtual ~Painter() = default;

    void Quad(const Sprite& sprite, const Matrix& place, const Color& tint, Blend blend = Blend::Normal);
    // A part of a texture, its edges given from 0 to 1, into a rectangle.
    void Part(const Texture& texture, Vec2 upperLeft, Vec2 lowerRight, const Matrix& place, Rect area,
              const Color& tint, Blend blend = Blend::Normal);
    // Into a rectangle, with the sprite's border kept.
    void Fill(const Sprite& sprite, const Matrix& place, Rect area, const Color& tint);
    virtual void Triangles(const Texture& texture, std::span<const Vertex> vertices,
                           std::span<const uint16_t> indices, Blend blend = Blend::Normal) = 0;

    virtual void PushClip(const Matrix& place, Rect area) = 0;  // cuts to the upright rectangle around it
    virtual void PopClip() = 0;
    void PushAlpha(float alpha);  // multiplies what is drawn until PopAlpha
    void PopAlpha();

    // The space that points are given in just now: the world as a camera sees it, or a canvas.
    const Matrix& ToPixels() const { return toPixels_; }  // counted from the upper left corner, downward
    float PointSize() const { return pointSize_; }        // of a layout point: 1, or 0.01 in the world

protected:
    Matrix toPixels_;
    float pointSize_ = 1;
    float alpha_ = 1;
    std::vector<float> alphas_;
};
