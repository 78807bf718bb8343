#pragma once

#include "engine/base/geometry.h"

// Gives the mouse cursor a shape that shows what a click would do.
class MouseCursor {
public:
    // In this order: a click would do nothing, would press or drag something, or would edit a text.
    enum Shape { Arrow, Hand, TextBar };
    static Shape ShapeAt(Vec2 screen);

    static void Update();  // Called in every frame.
    static void Close();
};
