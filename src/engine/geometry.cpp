/*
 * Builds 2D transformation matrices from a position, an angle and a scale, and inverts them.
 */
#include "engine/geometry.h"

#include <numbers>

Matrix Matrix::Inverse() const {
    float determinant = a * d - b * c;
    // A matrix with a scale of 0 has no inverse, so the result is a default Matrix.
    if (determinant == 0) return {};
    float f = 1 / determinant;
    return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
}

// Scales first, then turns, then moves.
Matrix Matrix::Place(Vec2 position, float degrees, Vec2 scale) {
    float sine = 0, cosine = 1;
    if (degrees != 0) {
        float radians = degrees * std::numbers::pi_v<float> / 180;
        sine = std::sin(radians);
        cosine = std::cos(radians);
    }
    return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
}
