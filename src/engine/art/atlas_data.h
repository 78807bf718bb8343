#pragma once

#include <array>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/art/picture.h"

// A named picture on an atlas page.
struct AtlasEntry {
    std::string atlas;  // the description it comes from: names repeat between atlases
    std::string name;
    int page = 0;
    int x = 0, y = 0, width = 0, height = 0;  // pixels on the page
    float pointsWide = 0, pointsHigh = 0;     // size in layout points
    float pivotX = 0.5f, pivotY = 0.5f;       // from the upper left corner, 0 to 1
    std::array<float, 4> border{};            // left, top, right, bottom in points: nine-slice
};

// Pages ready for the graphics card, and where each picture lies on them.
struct AtlasData {
    std::vector<Picture> pages;
    std::vector<AtlasEntry> entries;

    // By "name" or, where several atlases share pages, by "atlas/name"; a plain name that several have means
    // the first of them. -1: none.
    int Find(std::string_view name) const;

    // Call once after filling `entries`.
    void IndexNames();

private:
    struct Hash {
        using is_transparent = void;
        size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    std::unordered_map<std::string, int, Hash, std::equal_to<>> index_;
};
