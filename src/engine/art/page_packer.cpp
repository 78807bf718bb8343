/*
 * Places rectangles on pages by tracking the lower outline of the used space. PackPages sorts them
 * by height, tries them on growing pages and moves those that don't fit on the largest one to a
 * further page. Each try starts with a new Skyline, which changes with every placed rectangle, so
 * the order of the PlaceRect calls decides the result. y grows downward.
 */
#include "engine/art/page_packer.h"

#include <algorithm>
#include <climits>
#include <numeric>

// Tries the left edge of each step. The rectangle must lie below all steps it spans, so `top` is
// the maximum of their y. Of equally high positions the leftmost wins. On failure nothing changes.
bool Skyline::PlaceRect(PackedRect& rect) {
    int bestTop = INT_MAX, bestX = 0;
    for (size_t i = 0; i < steps_.size(); ++i) {
        const int x = steps_[i].x;
        if (x + rect.width > size_.width) break;
        int top = 0;
        for (size_t j = i; j < steps_.size() && steps_[j].x < x + rect.width; ++j)
            top = std::max(top, steps_[j].y);
        if (top + rect.height <= size_.height && top < bestTop) {
            bestTop = top;
            bestX = x;
        }
    }
    if (bestTop == INT_MAX) return false;
    rect.x = bestX;
    rect.y = bestTop;
    SetOutline(bestX, bestX + rect.width, bestTop + rect.height);
    return true;
}

// Puts the range from `left` to `right` at y and cuts the steps it covers. On an empty page 64
// wide, a rectangle of 20 by 10 turns {0, 0, 64} into {0, 10, 20} and {20, 0, 44}.
void Skyline::SetOutline(int left, int right, int y) {
    std::vector<Step> steps;
    for (const Step& step : steps_) {
        const int stepRight = step.x + step.width;
        if (step.x < left) steps.push_back({step.x, step.y, std::min(stepRight, left) - step.x});
        if (step.x <= left && left < stepRight) steps.push_back({left, y, right - left});
        if (stepRight > right) {
            const int x = std::max(step.x, right);
            steps.push_back({x, step.y, stepRight - x});
        }
    }
    steps_ = std::move(steps);
}

std::vector<PageSize> PackPages(std::vector<PackedRect>& rects, int maxSide) {
    std::vector<size_t> remaining(rects.size());
    std::iota(remaining.begin(), remaining.end(), size_t(0));
    std::stable_sort(remaining.begin(), remaining.end(), [&](size_t a, size_t b) {
        return std::pair(rects[a].height, rects[a].width) > std::pair(rects[b].height, rects[b].width);
    });

    std::vector<PageSize> pages;
    std::erase_if(remaining, [&](size_t i) {
        if (rects[i].width <= maxSide && rects[i].height <= maxSide) return false;
        rects[i].page = int(pages.size());
        pages.push_back({rects[i].width, rects[i].height});
        return true;
    });
    while (!remaining.empty()) {
        std::vector<size_t> unplaced;
        PageSize size{64, 64};
        // The sides double in turn: 64x64, 128x64, 128x128. Each try places all remaining
        // rectangles again and overwrites their earlier positions.
        for (;;) {
            Skyline skyline(size);
            unplaced.clear();
            for (size_t i : remaining) {
                if (skyline.PlaceRect(rects[i])) {
                    rects[i].page = int(pages.size());
                } else {
                    unplaced.push_back(i);
                }
            }
            if (unplaced.empty() || (size.width >= maxSide && size.height >= maxSide)) break;
            (size.width <= size.height ? size.width : size.height) *= 2;
        }
        // Trims the page to the rectangles that were placed in the last try.
        PageSize used;
        for (size_t i : remaining)
            if (!std::ranges::count(unplaced, i))
                used = {std::max(used.width, rects[i].x + rects[i].width),
                        std::max(used.height, rects[i].y + rects[i].height)};
        pages.push_back(used);
        remaining = unplaced;
    }
    return pages;
}
