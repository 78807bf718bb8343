#pragma once

#include <string>
#include <vector>

#include "store/changes.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class DetailPane;
class Image;
class Label;
class SetPicker;
class SelectableList;

// Lists the stages of each area with their rewards and suggested power. The player selects one to fight
// there.
class StagesScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockReason(const ScreenArguments&) const override;

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override { listeners_.clear(); }
    void TabEntered() override;
    void Draw() override;

    void ShowArea(int areaNumber, int stageNumber);
    void ShowPicture(int areaNumber);
    void DrawEnemy(int stage);
    int SelectedArea() const;
    int SelectedNumber() const;  // The stage's number in its area.
    void GoToSelected();

    SetPicker* areaPicker_ = nullptr;
    Image* areaPicture_ = nullptr;
    std::string shownPicture_;
    Label* enemyName_ = nullptr;
    SelectableList* stageList_ = nullptr;
    DetailPane* detail_ = nullptr;
    CostButton* go_ = nullptr;
    std::vector<ListenerGuard> listeners_;
};
