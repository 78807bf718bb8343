#pragma once

#include "engine/base/geometry.h"

// The screen in layout points: always 720 high, as wide as its shape tells (1560 for the reference).
namespace Screen {

constexpr float Height = 720;

Vec2 Size();
float PixelScale();  // pixels a point
void Resize(int pixelsWide, int pixelsHigh);

// Along the edges, in points: where camera holes and round corners hide what is drawn.
struct Margin {
    float left = 0, top = 0, right = 0, bottom = 0;
};
void SetSafeMargin(const Margin& margin);
Rect SafeArea();  // the screen without that margin

void SetKeyboardHeight(float points);  // how much of the screen a keyboard covers from below
float KeyboardHeight();

}  // namespace Screen
