#pragma once

#include "engine/base/geometry.h"

// Gives the mouse cursor a shape that shows what a click would do.
class MouseCursor {
public:
    // A click would do nothing, press or drag something, or edit a text.
    enum Shape { Arrow, Hand, TextBar };
    static Shape ShapeAt(Vec2 screen);

    static void Update();  // Called in every frame.
    static void Close();
};
