#pragma once

#include "engine/ui/canvas.h"

// Returns the widget that gets a touch on this object: its own or the nearest one above it, or null.
Component* FindTouchedWidget(const Object* object);

// Returns whether a widget is enabled, and every canvas and group above it accepts touches.
bool IsTouchEnabled(const Component& widget);

// Returns the rectangle that a widget's object covers on the screen.
Rect ScreenArea(const Object* object);
