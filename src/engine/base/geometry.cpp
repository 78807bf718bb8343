#include "engine/base/geometry.h"

#include <charconv>
#include <numbers>

Matrix Matrix::Inverse() const {
    float determinant = a * d - b * c;
    if (determinant == 0) return {};
    float f = 1 / determinant;
    return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
}

Matrix Matrix::Place(Vec2 position, float degrees, Vec2 scale) {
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
    if (std::from_chars(text.data() + 1, end, value, 16).ptr != end) return false;
    out = text.size() == 7 ? Hex(value) : Hex(value >> 8).WithAlpha(static_cast<float>(value & 255) / 255);
    return true;
}
