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

// Shows the floors of one area, the enemies on the chosen one, and the way in.
class TowerPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void Leave() override {}
    bool Badge() const override { return false; }

    int Area() const { return area_; }  // both from 0
    int Floor() const { return floor_; }
    void Cleared();  // the chosen floor: the hero climbs to the next one when he is seen again

private:
    static TowerFloors::Next Next();
    int Storeys() const;
    void ShowArea(int area);
    void ShowArea(int area, int floor);
    bool MayShow(int area) const;
    std::string AreaText(int area) const;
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
