#pragma once

#include "engine/base/geometry.h"

// The screen in layout points. It is always 720 points high; the width follows from its proportions, such as
// 1280 at 16:9.
namespace Screen {

constexpr float Height = 720;

Vec2 Size();
float PixelScale();  // Pixels per point.
void Resize(int pixelsWide, int pixelsHigh);

// The strips along the edges in which camera holes and round corners can hide something, in points.
struct Margin {
    float left = 0, top = 0, right = 0, bottom = 0;
};
void SetSafeMargin(const Margin& margin);
Rect SafeArea();  // The screen without the safe margin.

void SetKeyboardHeight(float points);  // The height that an on-screen keyboard covers.
float KeyboardHeight();

}  // namespace Screen
