/*
 * Holds the longer calculations on matrices, and the parser that turns color text into channel
 * values.
 */
#include "engine/base/geometry.h"

#include <charconv>
#include <numbers>

Matrix Matrix::Inverse() const {
    float determinant = a * d - b * c;
    // Only a determinant of exactly 0, as from a scale of 0, counts as having no inverse.
    if (determinant == 0) return {};
    float scale = 1 / determinant;
    return {
        d * scale, -b * scale, -c * scale, a * scale, (c * ty - d * tx) * scale, (b * tx - a * ty) * scale};
}

// The extremes of an affine image lie at its corners, so four points are enough. Turned by 90
// degrees about the origin, the rectangle 0, 0, 2, 1 becomes about -1, 0, 1, 2.
Rect Matrix::MapRect(const Rect& area) const {
    Vec2 low = *this * Vec2{area.x, area.y}, high = low;
    for (Vec2 corner :
         {Vec2{area.Right(), area.y}, Vec2{area.x, area.Top()}, Vec2{area.Right(), area.Top()}}) {
        corner = *this * corner;
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Scales first, then turns counterclockwise, then moves. With position (10, 0), 90 degrees and
// scale (2, 1), the point (1, 0) lands at about (10, 2).
Matrix Matrix::MakeTransform(Vec2 position, float degrees, Vec2 scale) {
    float sine = 0, cosine = 1;
    if (degrees != 0) {
        float radians = degrees * std::numbers::pi_v<float> / 180;
        sine = std::sin(radians);
        cosine = std::cos(radians);
    }
    return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
}

bool Color::Parse(std::string_view text, Color& out) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
    uint32_t value = 0;
    const char* end = text.data() + text.size();
    // Stopping before the end means that a character wasn't a hexadecimal digit; `out` is then
    // unchanged. Eight digits still fit into 32 bits.
    if (std::from_chars(text.data() + 1, end, value, 16).ptr != end) return false;
    // "#FF000080" gives red from the upper 24 bits and an alpha of 128 / 255, about 0.5.
    out = text.size() == 7 ? Hex(value) : Hex(value >> 8).WithAlpha(float(value & 255) / 255);
    return true;
}
