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
    std::string LockReason(const ScreenArguments&) const override;

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override { listeners_.clear(); }
    void TabEntered() override;
    void Draw() override;
    std::string TabLockReason(int tab) const override;

    Routine Sweep(int count);

    DungeonPanel* dungeonPanel_ = nullptr;
    Image* dungeonPicture_ = nullptr;
    std::vector<ChallengeRow*> challengeRows_;
    std::vector<ListenerGuard> listeners_;
};
