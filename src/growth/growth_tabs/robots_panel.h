#pragma once

#include "growth/growth_tabs/mine_panel.h"
#include "growth/growth_tabs/trial_list.h"
#include "ui/plan/tab_panel.h"

class Avatar;
class DetailPane;
class Label;
class SetPicker;
class Slider;
class Tabs;
struct cPlayRobot;

// The tab for robots. It shows one robot at a time. Bolts enhance its current version, and each level of the
// lab's trial gives a new version. Beside the robot is either the lab or the bolt mine.
class RobotsPanel : public TabPanel {
public:
    RobotsPanel(PlanScreen& screen);

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void DrawMine();                 // Call it each second, since the mine fills up.
    bool HasBadge() const override;  // Returns whether the newest robot can be enhanced, or the mine is full.

private:
    enum View { Lab, Mine };

    // Shows the robot that the next trial builds or improves, if that trial is unlocked.
    void ShowTrialRobot();
    TrialList::Levels LabLevels() const;
    std::string LockReason(int level) const;
    void DrawProgress(const cPlayRobot& robot);
    void DrawAbilities(const cPlayRobot& robot);
    Routine Enhance();

    int shownKind_ = 1;
    TrialList lab_{eBattleType::RobotDungeon};
    MinePanel mine_;
    SetPicker* robotPicker_ = nullptr;
    Avatar* figure_ = nullptr;
    Tabs* views_ = nullptr;
    Label* labName_ = nullptr;
    DetailPane* detail_ = nullptr;
    Gauge* progress_ = nullptr;
    Slider* enhancePreview_ = nullptr;
    CostButton* enhance_ = nullptr;
};
