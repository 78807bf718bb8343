#pragma once

#include <string>
#include <vector>

struct dMission;

// A widget that a step of the guide needs next.
struct GuideSign {
    static constexpr int AnyRow = -1;

    std::string path;   // below its screen, or below the main layer
    std::string inRow;  // then the path is that of a list, and this the button in one of its rows
    int row = AnyRow;
};

// What to press for a mission while that view is on top (0: the main layer), the most useful first.
std::vector<GuideSign> GuideSignsFor(const dMission& mission, int view);
