#pragma once

#include <vector>

// A rectangle and its place on a page.
struct PackedRect {
    int width = 0, height = 0;  // given
    int page = 0, x = 0, y = 0;
};

struct PageSize {
    int width = 0, height = 0;
};

// Fills one page: keeps the outline of what is taken and puts each rectangle at the lowest place that holds
// it.
class Skyline {
public:
    explicit Skyline(PageSize size) : size_(size), steps_{{0, 0, size.width}} {}
    bool Place(PackedRect& rect);  // false: there is no room for it

private:
    struct Step {
        int x, y, width;
    };
    void Raise(int left, int right, int y);

    PageSize size_;
    std::vector<Step> steps_;
};

// Places rectangles on as few and as small pages as it can, with sides up to `maxSide`. A rectangle larger
// than that gets a page of its own size.
std::vector<PageSize> PackPages(std::vector<PackedRect>& rects, int maxSide);
