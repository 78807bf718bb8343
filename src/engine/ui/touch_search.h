#pragma once

#include "engine/ui/canvas.h"

// The widget that gets a touch on that object: its own or the nearest one above it. Null where there is none.
Component* TakerOf(const Object* object);

// Whether fingers reach a widget at all, wherever they are.
bool Reachable(const Component& widget);

// The rectangle that a widget's object covers on the screen.
Rect ScreenArea(const Object* object);
