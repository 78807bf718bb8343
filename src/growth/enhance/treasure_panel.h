#pragma once

#include "engine/scene/component.h"

class BuyRow;
class HeldLevelUp;
class PlanScreen;
class RecyclingView;
struct dTreasure;

// The treasures, a row each. A spare copy is one try at the next level; at the best level spares are sold.
class TreasurePanel : public Component {
public:
    void Attach(PlanScreen& screen, HeldLevelUp& levelUp);
    void Enter();
    void Draw();
    static bool AnySpare();

    void Bind(Binder& bind) override;

private:
    void DrawRow(BuyRow& row, const dTreasure& treasure);
    void Try(BuyRow& row, int id);
    Routine Sell(int id);

    RecyclingView* list_ = nullptr;
    PlanScreen* screen_ = nullptr;
    HeldLevelUp* levelUp_ = nullptr;
};
