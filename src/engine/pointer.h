#pragma once

#include "engine/base/geometry.h"

// Gives the mouse cursor a shape that shows what a click would do.
class Pointer {
public:
    enum Shape { Arrow, Hand, Bar };  // A click would do nothing, press a button, or edit a text.
    static Shape Over(Vec2 screen);

    static void Follow();  // Called in every frame.
    static void Close();
};
