#pragma once

#include <set>
#include <vector>

#include "liveops/guide/guide_signs.h"
#include "store/changes.h"

// Helps a hero who is too weak for the current mission. After each defeat it leads once to every screen where
// the player can pay for something that makes the hero stronger, and then back to the next stage.
class GrowthAdvice {
public:
    GrowthAdvice();

    // Returns false if the mission's fight is far too hard, or if it needs a level that the player can't pay.
    bool WithinReach(const dMission& mission) const;
    std::vector<GuideSign> SignsFor(int view);

private:
    void StageMoved();

    int stage_ = 0;
    int view_ = 0;
    std::set<int> visited_;  // Since the last defeat.
    ListenerGuard stages_;
};
