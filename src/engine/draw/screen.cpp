#include "engine/draw/screen.h"

namespace {

int pixelsWide = 1560, pixelsHigh = 720;
Screen::Margin safeMargin;
float keyboardHeight = 0;

}  // namespace

Vec2 Screen::Size() {
    return {Height * float(pixelsWide) / float(pixelsHigh), Height};
}

float Screen::PixelScale() {
    return float(pixelsHigh) / Height;
}

void Screen::Resize(int wide, int high) {
    pixelsWide = std::max(wide, 1);
    pixelsHigh = std::max(high, 1);
}

void Screen::SetSafeMargin(const Margin& margin) {
    constexpr float widest = Height / 4;  // whatever is told, most of the screen is left
    safeMargin = margin;
    for (float* side : {&safeMargin.left, &safeMargin.top, &safeMargin.right, &safeMargin.bottom})
        *side = std::clamp(*side, 0.f, widest);
}

Rect Screen::SafeArea() {
    const auto [left, top, right, bottom] = safeMargin;
    return {left, bottom, Size().x - left - right, Height - top - bottom};
}

void Screen::SetKeyboardHeight(float points) {
    keyboardHeight = points;
}

float Screen::KeyboardHeight() {
    return keyboardHeight;
}
