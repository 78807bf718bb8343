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
class Shelf;

// Lists the floors of one area of the tower. Shows the enemies and the reward of the selected floor, and the
// button that starts the fight.
class TowerPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override {}
    bool Badge() const override { return false; }

    int Area() const { return area_; }
    int Floor() const { return floor_; }
    // Selects the next floor after a win. The hero climbs there when the screen opens again.
    void Cleared();

private:
    static TowerFloors::Next Next();
    int Storeys() const;
    void ShowArea(int areaIndex);
    void ShowArea(int areaIndex, int floorIndex);
    bool MayShow(int areaIndex) const;
    std::string AreaText(int areaIndex) const;
    void DrawFloor();

    SetPicker* areas_ = nullptr;
    Shelf* storeys_ = nullptr;
    Label *title_ = nullptr, *trick_ = nullptr, *time_ = nullptr;
    Image* sign_ = nullptr;
    std::vector<GoodsItem*> monsters_;
    GoodsItem* reward_ = nullptr;
    CostButton* enter_ = nullptr;
    Object *timeLine_ = nullptr, *cleared_ = nullptr, *nextLock_ = nullptr;
    int area_ = -1, floor_ = 0;
    bool climbs_ = false;
};
