#pragma once

#include <set>
#include <vector>

#include "liveops/guide/guide_targets.h"
#include "store/changes.h"

// Helps a hero who is too weak for the current mission. After each defeat it leads once to every screen where
// the player can make the hero stronger now, and then back to the next stage.
class GrowthAdvice {
public:
    GrowthAdvice();

    // Returns false if the mission needs progress on the stages but the hero repeats an earlier one, if its
    // fight is far too hard, or if it needs training that the player can't pay.
    bool IsWithinReach(const dMission& mission) const;
    // Returns the buttons that the guide may point at on a view, the most important first. Remembers the
    // view, so that no later call leads to it again before the next defeat.
    std::vector<GuideTarget> TargetsFor(int view);

private:
    void OnStageChanged();

    int currentStage_ = 0;
    int currentView_ = 0;
    std::set<int> visitedViews_;  // Since the last defeat.
    ListenerGuard stageListener_;
};
