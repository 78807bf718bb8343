#pragma once

#include <vector>

// A rectangle and its position on a page.
struct PackedRect {
    int width = 0, height = 0;
    int page = 0;      // Set by PackPages.
    int x = 0, y = 0;  // Set by Skyline::PlaceRect.
};

struct PageSize {
    int width = 0, height = 0;
};

// Fills one page from the top. It remembers the outline of the used space, and puts each rectangle at the
// uppermost position with enough space.
class Skyline {
public:
    explicit Skyline(PageSize size) : size_(size), steps_{{0, 0, size.width}} {}
    bool PlaceRect(PackedRect& rect);  // Returns false if there isn't enough space.

private:
    // A horizontal part of the outline. The space above it is used.
    struct Step {
        int x, y, width;
    };
    void SetOutline(int left, int right, int y);

    PageSize size_;
    std::vector<Step> steps_;  // From left to right.
};

// Arranges rectangles on few and small pages, whose sides are at most `maxSide`. A larger rectangle gets a
// page of its own size.
std::vector<PageSize> PackPages(std::vector<PackedRect>& rects, int maxSide);
