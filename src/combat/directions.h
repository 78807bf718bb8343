#pragma once

#include <cmath>
#include <numbers>

#include "engine/base/geometry.h"
#include "engine/base/random.h"

// Angles on the field are in degrees, counterclockwise from the right.

inline float DegreesOf(Vec2 direction) {
    return std::atan2(direction.y, direction.x) * 180 / std::numbers::pi_v<float>;
}

inline Vec2 DirectionOf(float degrees) {
    const float radians = degrees * std::numbers::pi_v<float> / 180;
    return {std::cos(radians), std::sin(radians)};
}

inline Vec2 RandomDirection(Random& random) {
    return DirectionOf(random.Float(0, 360));
}
