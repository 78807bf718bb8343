#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/art/packed_picture.h"

// A named picture on an atlas page.
struct AtlasEntry {
    std::string name;
    int page = 0;
    int x = 0, y = 0, width = 0, height = 0;  // pixels on the page
    float pointsWide = 0, pointsHigh = 0;     // size in layout points
    float pivotX = 0.5f, pivotY = 0.5f;       // from the upper left corner, 0 to 1
    std::array<float, 4> border{};            // left, top, right, bottom in points: nine-slice
};

// Pages ready for the graphics card, and where each picture lies on them.
struct AtlasData {
    std::vector<PackedPicture> pages;
    std::vector<AtlasEntry> entries;
};
