#pragma once

#include "growth/hub/mine_panel.h"
#include "growth/hub/trial_shelf.h"
#include "ui/plan/tab_panel.h"

class Avatar;
class Detail;
class Label;
class SetPicker;
class Slider;
class Tabs;
struct cPlayRobot;

// The tab for robots. It shows one robot at a time. Bolts enhance its current version, and each level of the
// lab's trial gives a new version. The left pane shows either the lab or the bolt mine.
class RobotsPanel : public TabPanel {
public:
    RobotsPanel(PlanScreen& screen);

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void DrawMine();  // Call it each second, since the mine fills up.
    void Leave() override {}
    // Returns whether a trial can be won, the newest robot enhanced, or the mine emptied or upgraded.
    bool Badge() const override;

private:
    enum View { Lab, Mine };

    // Shows the robot that the next trial builds or improves, if that trial is unlocked.
    void TurnToTrial();
    TrialShelf::Levels LabLevels() const;
    std::string LockedNote(int level) const;
    void DrawProgress(const cPlayRobot& robot);
    void DrawAbilities(const cPlayRobot& robot);
    Routine Enhance();

    int kind_ = 1;
    TrialShelf lab_{eBattleType::RobotDungeon};
    MinePanel mine_;
    SetPicker* picker_ = nullptr;
    Avatar* figure_ = nullptr;
    Tabs* views_ = nullptr;
    Label* labName_ = nullptr;
    Detail* detail_ = nullptr;
    Gauge* progress_ = nullptr;
    Slider* preview_ = nullptr;
    CostButton* enhance_ = nullptr;
};
