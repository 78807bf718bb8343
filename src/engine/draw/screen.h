#pragma once

#include "engine/base/geometry.h"

// The screen in layout points: always 720 high, as wide as its shape tells (1560 for the reference).
namespace Screen {

constexpr float Height = 720;

Vec2 Size();
float PixelScale();  // pixels a point
void Resize(int pixelsWide, int pixelsHigh);

}  // namespace Screen
