#pragma once

#include "growth/kit/level_up_batcher.h"
#include "ui/plan/tab_panel.h"

class BuyRow;
class RecyclingView;
struct dTreasure;

// The tab for treasures, with a row for each. Each try to reach the next level costs a spare copy. At the
// maximum level, the player can sell spare copies.
class TreasurePanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    bool HasBadge() const override;  // Returns whether there is a spare copy.

private:
    void DrawRow(BuyRow& row, const dTreasure& treasure);
    void TryLevelUp(BuyRow& row, int id);
    Routine Sell(int id);  // Sells all spare copies.

    LevelUpBatcher levelUpBatcher_{screen_};
    RecyclingView* list_ = nullptr;
};
