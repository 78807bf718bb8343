#pragma once

#include <vector>

#include "store/changes.h"
#include "ui/plan/plan_screen.h"

class ChallengeRow;
class DungeonPanel;
class Image;

// The menu of battles other than stages: a tab for each dungeon that takes tickets, and one for the
// challenges.
class BattleMenuScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockedText(const Opening&) const override;
    void EverySecond() override;  // Redraws the challenges, whose captions show times.

private:
    void Opened(const Opening& opening) override;
    void Closed() override { changes_.clear(); }
    void TabEntered() override;
    void Draw() override;
    bool TabBadge(int tab) const override;
    std::string TabLock(int tab) const override;

    Routine Sweep(int count);

    DungeonPanel* panel_ = nullptr;
    Image* picture_ = nullptr;
    std::vector<ChallengeRow*> challenges_;
    std::vector<ListenerGuard> changes_;
};
