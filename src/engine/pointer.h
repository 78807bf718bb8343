#pragma once

#include "engine/base/geometry.h"

// The mouse's pointer tells what a click would do where it stands.
class Pointer {
public:
    enum Shape { Arrow, Hand, Bar };  // nothing, press something, type
    static Shape Over(Vec2 screen);

    static void Follow();  // every frame of a game with a window calls it
    static void Close();
};
