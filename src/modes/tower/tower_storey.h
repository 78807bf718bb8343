#pragma once

#include "engine/scene/component.h"

class Button;
class GoodsItem;
class Image;
class Label;
struct dTowerFloor;

// A floor of the tower on its shelf, with what a clear pays. The player's hero waits before the next one.
class TowerStorey : public Component {
public:
    enum class State { Cleared, Next, Locked };

    void Show(int floor, const dTowerFloor& row, State state);  // the floor's number in its area, from 1
    void ClimbIn();                                             // the hero comes up from the storey below

    void Bind(Binder& bind) override;

private:
    Image* wall_ = nullptr;
    Button* button_ = nullptr;
    Label* name_ = nullptr;
    GoodsItem* reward_ = nullptr;
    Object *hero_ = nullptr, *lock_ = nullptr, *master_ = nullptr, *select_ = nullptr;
};
