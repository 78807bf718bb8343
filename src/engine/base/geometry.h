/*
 * Provides small value types for points, areas, colors and transforms, with the arithmetic that
 * combines them. Operators return new values, and only the compound assignments change their
 * object. A Matrix maps points by multiplication from the left, and areas by way of their corners.
 * Nothing here clamps or checks ranges, so callers must keep colors and interpolation factors
 * within the limits they need.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string_view>

// In the world and in the interface x grows to the right and y upward.

struct Vec2 {
    float x = 0, y = 0;
    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    // Multiplies each axis by itself, as for a scale; this isn't a dot product.
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    // Compares exactly, without a tolerance, so results of different calculations may differ by
    // rounding.
    constexpr bool operator==(const Vec2&) const = default;
    float Length() const { return std::sqrt(x * x + y * y); }
    constexpr float LengthSquared() const { return x * x + y * y; }
    // A zero vector stays zero instead of being divided by 0. (3, 4) has length 5 and becomes
    // (0.6, 0.8).
    Vec2 Normalized() const {
        float length = Length();
        return length > 0 ? *this / length : Vec2{};
    }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Not explicit, so a Vec2 can be passed where a Vec3 is expected and then gets z = 0.
    constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    constexpr Vec2 XY() const { return {x, y}; }
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr bool operator==(const Vec3&) const = default;
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

// A rectangle, given by its lower left corner and its size.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr Vec2 Size() const { return {width, height}; }
    // All four edges belong to the rectangle, so a point on the common edge of two neighbors is in
    // both. A negative width or height contains nothing.
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x <= Right() && p.y >= y && p.y <= Top(); }
    constexpr bool operator==(const Rect&) const = default;
};

// An axis-aligned box in space, used for hit areas.
struct Bounds {
    // Unlike in Rect, the position is the middle of the box and not a corner.
    Vec3 center, size;
    bool Contains(Vec3 p) const {
        // Doubles the distance instead of halving the size. With center 5 and size 4, the
        // coordinate 7 gives 2 * 2 <= 4 and is still inside.
        return std::abs(p.x - center.x) * 2 <= size.x && std::abs(p.y - center.y) * 2 <= size.y &&
               std::abs(p.z - center.z) * 2 <= size.z;
    }
};

// Red, green, blue and alpha from 0 to 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    static constexpr Color Bytes(int r, int g, int b, int a = 255) {
        return {float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255};
    }
    static constexpr Color Hex(uint32_t rgb) {  // 0xRRGGBB
        // Bits above the lowest 24 are ignored, so an alpha value must be shifted out first, as
        // Parse does.
        return Bytes(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255);
    }
    static bool Parse(std::string_view text, Color& out);  // "#RRGGBB" or "#RRGGBBAA"
    // Tints one color with another: white leaves it unchanged, and an alpha of 0.5 halves its
    // alpha.
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr bool operator==(const Color&) const = default;
    static constexpr Color White() { return {}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    // The channels are white, so that a blend from here to White changes only alpha and doesn't
    // pass through gray.
    static constexpr Color Transparent() { return {1, 1, 1, 0}; }
};

// A two-dimensional affine transform: x' = a x + c y + tx, y' = b x + d y + ty.
struct Matrix {
    // The defaults form the identity. Initializers in braces depend on this order of members.
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    constexpr Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // The product applies `m` first and this matrix second. A move by 10 times a scale of 2 takes
    // x = 1 to 12; the other way round it gives 22.
    constexpr Matrix operator*(const Matrix& m) const {
        return {a * m.a + c * m.b, b * m.a + d * m.b,        a * m.c + c * m.d,
                b * m.c + d * m.d, a * m.tx + c * m.ty + tx, b * m.tx + d * m.ty + ty};
    }
    Matrix Inverse() const;                // Returns the identity if there is no inverse.
    Rect MapRect(const Rect& area) const;  // The axis-aligned bounds of the transformed rectangle.
    static Matrix MakeTransform(Vec2 position, float degrees, Vec2 scale);
};

// `t` isn't limited to 0 to 1: from 2 to 6, a `t` of 1.5 gives 8.
inline float Lerp(float from, float to, float t) {
    return from + (to - from) * t;
}
inline Vec2 Lerp(Vec2 from, Vec2 to, float t) {
    return from + (to - from) * t;
}
inline Vec3 Lerp(Vec3 from, Vec3 to, float t) {
    return from + (to - from) * t;
}
// Alpha is blended separately and doesn't weight the other channels.
inline Color Lerp(const Color& from, const Color& to, float t) {
    return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}
