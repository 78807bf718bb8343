#pragma once

#include <vector>

#include "engine/skeleton/skeleton_model.h"

// The bones and slots of a figure at one moment of a clip. SkeletonView reuses one object for all figures,
// so that computing a pose allocates nothing.
struct SkeletonPose {
    std::vector<Matrix> bones;  // Each maps a bone's space to the figure's.
    std::vector<Color> tints;   // The color of each slot.
    std::vector<int> parts;     // The part that each slot shows, or -1.

    // Clip -1 gives the set-up pose.
    void Compute(const SkeletonData::Data& data, int clip, float time);

private:
    struct LocalPose {
        Vec2 position, scale;
        float degrees;
    };
    std::vector<LocalPose> locals_;
};
