#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/art/packed_picture.h"

// A named picture on an atlas page.
struct AtlasEntry {
    std::string name;
    int page = 0;
    int x = 0, y = 0, width = 0, height = 0;  // Pixels on the page.
    float pointsWide = 0, pointsHigh = 0;     // The size in layout points.
    float pivotX = 0.5f, pivotY = 0.5f;       // Fractions of the size, from the upper left corner.
    // The widths of the left, top, right and bottom edges that don't stretch, in points.
    std::array<float, 4> border{};
};

// Finished pages for the graphics card, and the position of each picture on them.
struct AtlasData {
    std::vector<PackedPicture> pages;
    std::vector<AtlasEntry> entries;
};
