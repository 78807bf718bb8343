#pragma once

#include <set>
#include <vector>

#include "liveops/guide/guide_signs.h"
#include "store/changes.h"

// Helps a hero who is too weak for the guide's step. After each defeat it leads once to every screen where
// the player can pay for something that makes the hero stronger, and then back into the fight.
class GrowthAdvice {
public:
    GrowthAdvice();

    // Returns false if a try would fail: the fight for this step is far too hard, or there isn't enough gold
    // for a level.
    bool WithinReach(const dMission& mission) const;
    std::vector<GuideSign> SignsFor(int view);

private:
    void StageMoved();

    int stage_ = 0;  // the one that is fought on
    int view_ = 0;
    std::set<int> visited_;  // views, since the last defeat
    ListenerGuard stages_;
};
