#pragma once

#include <vector>

#include "engine/skeleton/skeleton_model.h"

// Where a clip puts bones and slots at a moment. Used again for one figure after the other, so that posing
// allocates nothing.
struct SkeletonPose {
    std::vector<Matrix> bones;  // to the figure's units
    std::vector<Color> tints;
    std::vector<int> parts;  // shown by each slot, -1: none

    void Compute(const SkeletonData::Data& data, int clip, float time);

private:
    struct Local {
        Vec2 at, scale;
        float turn;
    };
    std::vector<Local> locals_;
};
