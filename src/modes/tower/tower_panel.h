#pragma once

#include <vector>

#include "data/records/move_type.h"
#include "data/rules/tower_floors.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class GoodsItem;
class Image;
class Label;
class Object;
class SetPicker;
class SelectableList;

// Lists the floors of one area of the tower. Shows the enemies and the reward of the selected floor, and the
// button that starts the fight.
class TowerPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;

    int AreaIndex() const { return areaIndex_; }
    int FloorIndex() const { return floorIndex_; }
    // Selects the area's next floor after a win, if there is one. The hero climbs there when the screen opens
    // again.
    void OnFloorCleared();

private:
    static TowerFloors::NextFloor NextFloor();
    int FloorCount() const;
    void ShowArea(int areaIndex);
    void ShowArea(int areaIndex, int floorIndex);
    bool CheckAreaReached(int areaIndex) const;  // If the player hasn't reached it, a toast tells him so.
    void DrawFloor();

    SetPicker* areaPicker_ = nullptr;
    SelectableList* floorList_ = nullptr;
    Label *title_ = nullptr, *floorType_ = nullptr;
    Image* floorTypeIcon_ = nullptr;
    std::vector<GoodsItem*> monsters_;
    GoodsItem* reward_ = nullptr;
    CostButton* enter_ = nullptr;
    Object *clearedMark_ = nullptr, *nextAreaLock_ = nullptr;
    int areaIndex_ = -1, floorIndex_ = 0;
    bool heroClimbs_ = false;
};
