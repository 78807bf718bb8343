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

// The robots, one at a time: bolts fill a version's progress, and the lab's next level brings the next
// version. The mine shares the left pane with the lab.
class RobotsPanel : public TabPanel {
public:
    RobotsPanel(PlanScreen& screen);

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void DrawMine();  // it fills as the seconds pass
    void Leave() override {}
    // The first robot waits, the newest one can be enhanced, or the mine is full or can grow.
    bool Badge() const override;

private:
    enum View { Lab, Mine };

    void TurnToTrial();  // to the robot that the next trial builds or raises, once that is open
    TrialShelf::Levels LabLevels() const;
    std::string LockedNote(int level) const;
    void DrawProgress(const cPlayRobot& robot);
    void DrawAbilities(const cPlayRobot& robot);
    Routine Enhance();

    int kind_ = 1;  // that is shown
    TrialShelf lab_{eBattleType::RobotDungeon};
    MinePanel mine_;
    SetPicker* picker_ = nullptr;
    Avatar* figure_ = nullptr;
    Tabs* views_ = nullptr;
    Label* labName_ = nullptr;
    Detail* detail_ = nullptr;
    Gauge* progress_ = nullptr;
    Slider* preview_ = nullptr;  // of the next enhancement
    CostButton* enhance_ = nullptr;
};
