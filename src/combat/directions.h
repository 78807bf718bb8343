#pragma once

#include <cmath>
#include <numbers>

#include "engine/base/geometry.h"
#include "engine/base/random.h"

// Angles on the field: degrees against the clock, 0 to the right.

inline float DegreesOf(Vec2 way) {
    return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
}

inline Vec2 DirectionOf(float degrees) {
    const float radians = degrees * std::numbers::pi_v<float> / 180;
    return {std::cos(radians), std::sin(radians)};
}

inline Vec2 AnyDirection(Random& dice) {
    return DirectionOf(dice.Float(0, 360));
}
