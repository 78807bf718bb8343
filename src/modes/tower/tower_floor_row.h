#pragma once

#include "engine/scene/component.h"

class Button;
class GoodsItem;
class Image;
class Label;
struct dTowerFloor;

// A floor of the tower in the list, with its reward. A picture of the hero marks the next floor to win, and a
// sign marks the floors where a master fights.
class TowerFloorRow : public Component {
public:
    enum class State { Cleared, Next, Locked };

    void Show(int floorNumber, const dTowerFloor& row, State state);
    void PlayHeroClimb();  // The hero climbs here from the floor below.

    void Bind(Binder& bind) override;

private:
    Image* wall_ = nullptr;
    Button* button_ = nullptr;
    Label* name_ = nullptr;
    GoodsItem* reward_ = nullptr;
    Object *hero_ = nullptr, *lock_ = nullptr, *masterSign_ = nullptr, *selectionFrame_ = nullptr;
};
