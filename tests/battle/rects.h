/*
 * Tests whether two rectangles overlap; merely touching edges don't count.
 */
#pragma once

#include "engine/base/geometry.h"

inline bool Overlap(const Rect& a, const Rect& b) {
    return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}
