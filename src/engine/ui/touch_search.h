#pragma once

#include "engine/ui/canvas.h"

// The widget that gets a touch on that object: its own or the nearest one above it. Null where there is none.
Component* TakerOf(const Object* object);

// Whether a button stands there that has just taken the place of the one that was tapped. It takes no touch
// for a moment: the second tap of a double tap was meant for the other.
bool JustReplaced(Vec2 screen);

// Whether fingers reach a widget at all, wherever they are.
bool Reachable(const Component& widget);

// The rectangle that a widget's object covers on the screen.
Rect ScreenArea(const Object* object);
