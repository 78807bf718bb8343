#pragma once

#include <vector>

// Where a rectangle was put.
struct PackedRect {
    int width = 0, height = 0;  // given
    int page = 0, x = 0, y = 0;
};

struct PageSize {
    int width = 0, height = 0;
};

// Places rectangles on as few and as small pages as it can; page sides are powers of two up to `maxSide`.
// A rectangle larger than that gets a page of its own size.
std::vector<PageSize> PackPages(std::vector<PackedRect>& rects, int maxSide);
