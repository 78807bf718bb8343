#pragma once

#include "engine/ui/canvas.h"

// Returns the widget that gets a touch on this object: its own or the nearest one above it, or null.
Component* FindTouchedWidget(const Object* object);

// Returns whether a widget can be touched at all: nothing that would disable it or its parents is set.
bool IsTouchEnabled(const Component& widget);

// Returns the rectangle that a widget's object covers on the screen.
Rect ScreenArea(const Object* object);
