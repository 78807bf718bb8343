/*
 * Keeps the last window size, safe margins and keyboard height it was given, and derives the
 * layout's size, scale and safe area from them on each call.
 */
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

void Screen::Resize(int newWidth, int newHeight) {
    // A size of 0 becomes 1, because Size divides by the height.
    pixelsWide = std::max(newWidth, 1);
    pixelsHigh = std::max(newHeight, 1);
}

void Screen::SetSafeMargin(const Margin& margin) {
    constexpr float maxMargin = Height / 4;  // Keeps enough of the screen usable if `margin` is wrong.
    safeMargin = margin;
    for (float* side : {&safeMargin.left, &safeMargin.top, &safeMargin.right, &safeMargin.bottom})
        *side = std::clamp(*side, 0.f, maxMargin);
}

Rect Screen::SafeArea() {
    const auto [left, top, right, bottom] = safeMargin;
    // Counts y upward from the lower edge, so the rectangle starts at the bottom margin.
    return {left, bottom, Size().x - left - right, Height - top - bottom};
}

void Screen::SetKeyboardHeight(float points) {
    keyboardHeight = points;
}

float Screen::KeyboardHeight() {
    return keyboardHeight;
}
