#pragma once

#include <vector>

#include "data/store/potions.h"
#include "ui/plan/tab_panel.h"

class CostButton;
class Countdown;
class GoodsItem;
class Label;
class Lines;
class Object;
class Shelf;
class TotalStrip;

// The way into a night, and the six potions. A tap on a potion opens the board on which its successor grows.
class OperationPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override { ClosePotion(); }
    void Draw() override;
    void Leave() override { potion_ = None; }
    bool Badge() const override;

    bool ShowsPotion() const { return potion_ != None; }
    void ClosePotion();

private:
    static constexpr int None = -1;

    void OpenPotion(int potion);
    void DrawRow(Object& row, int potion);
    void DrawBoard();
    Routine Brew();
    Routine StartOver();
    void AskToUse();
    Routine Use();

    int potion_ = None;  // whose board is open
    Object *overview_ = nullptr, *board_ = nullptr;
    TotalStrip* total_ = nullptr;
    Shelf* potions_ = nullptr;
    Label *bestGrade_ = nullptr, *mostKills_ = nullptr;
    Countdown* newDay_ = nullptr;
    CostButton *enter_ = nullptr, *brew_ = nullptr, *startOver_ = nullptr;
    std::vector<Object*> cells_;  // by their numbers
    Label *name_ = nullptr, *steps_ = nullptr;
    Lines* lines_ = nullptr;
};
